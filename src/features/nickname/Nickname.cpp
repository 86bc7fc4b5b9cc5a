/*
 * Gives the player a name and keeps it. PlayerName in ReactiveData is the hub: the saved name is
 * put there at the start, input from the player is passed on to it, and each later change of it is
 * saved. If no name was saved, Invent runs after a short wait and takes the name of the platform's
 * sign-in, or else draws one from two lists of words.
 */
#include "core/Disposable.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"
#include "engine/data/Records.h"
#include "engine/tween/Tween.h"
#include "hotel/Feature.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"

/// The name by which others know the player. He gets one soon after his first start, and may change it.
namespace game::nickname {
namespace {

constexpr float kUntilNamed = 3;  // seconds in which the platform can sign the player in

struct SavedName {
  // Empty as long as the player has never had a name; this is what makes the constructor plan a
  // call of Invent.
  std::optional<std::string> name;
  static void Describe(engine::Fields<SavedName>& fields) { fields.Add<&SavedName::name>("PlayerName"); }
};
const Saved<SavedName> kName{"PlayerNameSaveData"};

/// Keys of the texts that make up a name, one of each list. From content/config/Nicknames.json.
struct Parts {
  std::vector<LocalizationKeys> first, second;

  static void Describe(engine::Fields<Parts>& fields) {
    fields.Add<&Parts::first>("first").Required().Add<&Parts::second>("second").Required();
  }
  static Parts Read();
};

struct RemoteParts {
  struct Row {
    std::string first, second;
    static void Describe(engine::Fields<Row>& fields) {
      fields.Add<&Row::first>("nameFirstPart").Required().Add<&Row::second>("nameSecondPart").Required();
    }
  };
  std::vector<Row> rows;
  static void Describe(engine::Fields<RemoteParts>& fields) { fields.Add<&RemoteParts::rows>("rewardItemsList"); }
};

// The remote rows replace the lists of the config as a whole. Parsing and the check for rows come
// before `parts` is cleared, so a refused document leaves the config's lists as they were. The two
// columns are drawn from separately: two rows allow four names.
Parts Parts::Read() {
  Parts parts;
  engine::App::Get().assets.Read("Nicknames", parts);
  const std::string& document = Remote().playerNickNameSettings;
  if (document.empty()) return parts;
  Attempt("The parts of nicknames are refused: ", [&] {
    const auto remote = engine::ParseJson<RemoteParts>(document);
    if (remote.rows.empty()) throw std::runtime_error("there are none");
    parts = {};
    for (const RemoteParts::Row& row : remote.rows) {
      parts.first.emplace_back(row.first);
      parts.second.emplace_back(row.second);
    }
  });
  return parts;
}

class Nickname : public engine::Mortal {
 public:
  Nickname() {
    ReactiveData& shared = The<ReactiveData>();
    const SavedName saved = kName.Get();
    // Set before the subscriptions below exist, so loading a name doesn't save it again.
    if (saved.name) shared.PlayerName.SetValue(*saved.name);
    // Input only changes PlayerName; the next subscription does the saving, for invented names
    // too.
    _subscriptions.Add(shared.OnPlayerNameUpdatedFromInput.SubscribeWithSkip(
        {*this, [](std::string name) { The<ReactiveData>().PlayerName.SetValue(std::move(name)); }}));
    _subscriptions.Add(shared.PlayerName.SubscribeWithSkip({*this, [](std::string name) { kName.Set({name}); }}));
    // Real seconds, so a paused or slowed game doesn't hold the name back.
    if (!saved.name) engine::CallAfter(*this, kUntilNamed, [] { Invent(); }).IgnoreTimeScale();
  }

 private:
  static void Invent() {
    if (kName.Get().name) return;  // the player has chosen a name meanwhile
    const std::string& known = kit::Kit::Get().signIn.Current().name;
    if (!known.empty()) return The<ReactiveData>().PlayerName.SetValue(known);
    const Parts parts = Parts::Read();
    const auto draw = [](const std::vector<LocalizationKeys>& words) {
      const int word = engine::App::Get().effectsRandom.Range(0, static_cast<int>(words.size()));
      return words.empty() ? "" : LocalizedText::GetLocalizedText(words[word]);
    };
    // Drawn in a statement of its own, because C++ doesn't fix which side of a `+` is worked out
    // first. So the first word always takes the first random number.
    const std::string first = draw(parts.first);
    The<ReactiveData>().PlayerName.SetValue(first + " " + draw(parts.second));
  }

  Disposables _subscriptions;
};

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<Parts>("Nicknames");
  feature.Service<Nickname>();
}

}  // namespace game::nickname
