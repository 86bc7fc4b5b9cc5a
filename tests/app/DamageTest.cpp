/*
 * Changes one value or letter in a good save or remote document and checks that the game still
 * starts and plays. ChoosePlace and Spoil do the damage, and ReadSave and Compare find what was
 * lost besides it. PlayMany draws the damage in the test's process and has each game played in a
 * process forked by Game, which reports back through its exit status and a file of notes.
 */
#include <doctest/doctest.h>
#include <sys/wait.h>

#include <cmath>
#include <cstdlib>
#include <map>
#include <nlohmann/json.hpp>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "core/ServiceLocator.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/MigrationSystem.h"
#include "economy/progress/SaveCheck.h"
#include "engine/base/Random.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/upgrades/Upgraders.h"
#include "kit/Kit.h"
#include "tests/support/Fork.h"
#include "tests/support/TestRun.h"

/// Damages valid documents, one random change each, and starts the game with them. To try more than the usual few:
///   DAMAGES=1000 DAMAGE_SEED=7 build/quenvale_tests -tc="*damage*"
namespace {

using engine::Json;

constexpr int kGamesAtOnce = 4;

int ReadSetting(const char* name, int byDefault) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : byDefault;
}

// --- Damage ---

struct Damage {
  std::string path;  // "/savedGame/HotelData/0/Id"
  std::string text;  // the JSON that was put there
};

/// A random place in a document, found by walking down from the top; larger branches are more likely.
std::pair<std::string, Json*> ChoosePlace(Json& json, engine::Random& random) {
  std::string path;
  Json* place = &json;
  // An empty path forces at least one step, so the whole document isn't replaced. After that each
  // deeper level is entered with a chance of 7 in 8, until a plain value or an empty branch ends
  // the walk. Thus whole branches are sometimes hit, not just their leaves.
  while (place->is_structured() && !place->empty() && (path.empty() || random.Range(0, 8) > 0)) {
    // The root softens the difference in size: a branch of 10000 characters weighs 100 and one of
    // 100 weighs 10, so it is ten times as likely, not a hundred times.
    const auto weight = [](const Json& value) { return std::sqrt(static_cast<float>(value.dump().size())); };
    float sum = 0;
    for (const Json& value : *place) sum += weight(value);
    // The ticket falls on one branch of the line of weights. With weights 10 and 30 and a ticket
    // of 25, the first leaves 15 and the second brings it below 0, so the second is chosen.
    float ticket = random.Range(0.0f, sum);
    for (auto& [key, value] : place->items()) {
      ticket -= weight(value);
      if (ticket > 0) continue;
      path += "/" + key;
      place = &value;
      break;
    }
  }
  return {path, place};
}

// Opens the records that are stored as JSON text inside strings, so that damage can hit a field
// within them and not just the string as a whole. {"a": "[1]"} becomes {"a": [1]}. Text that
// starts like a record must be valid JSON, or parse throws.
Json Unfold(const std::string& text) {
  Json json = Json::parse(text);
  for (Json& value : json) {
    const bool isRecord = value.is_string() && value.get<std::string>().find_first_of("{[") == 0;
    if (isRecord) value = Json::parse(value.get<std::string>());
  }
  return json;
}

// Turns records back into strings, the form in which the game stores them. It works on a copy, so
// the caller keeps the open form.
std::string Fold(Json json) {
  for (Json& value : json) {
    if (value.is_structured()) value = value.dump();
  }
  return json.dump();
}

// Replaces one place by a value of an unexpected kind or at the edge of a number type: 2147483648
// is one more than a 32-bit int holds, and 1e39 is too large for a float. With DAMAGE_LIST set,
// each change is printed.
Damage Spoil(Json& json, engine::Random& random) {
  static const char* const kOddities[] = {
      "null", "true", "-1",   "0",     "7",      "2147483647", "2147483648",
      "1e30", "1e39", "-0.5", "1e300", "\"\"",   "\"x\"",      "18446744073709551615",
      "[]",   "{}",   "[1]",  "[[]]",  "[null]", "{\"a\":1}",  "\"\\u0000\"",
      "-9e18"};
  const auto [path, place] = ChoosePlace(json, random);
  const Damage damage{path, kOddities[random.Range(0, static_cast<int>(std::size(kOddities)))]};
  *place = Json::parse(damage.text);
  if (std::getenv("DAMAGE_LIST")) fmt::print("{} = {}\n", path, damage.text);
  return damage;
}

// --- What is left ---

using Leaves = std::map<std::string, std::string>;

// Flattens a document into paths and values, so that two saves can be compared entry by entry:
// {"a": [1, 2]} gives "/a/0" = 1 and "/a/1" = 2. Empty lists and objects count as leaves, or their
// loss would go unseen.
void CollectLeaves(const Json& json, const std::string& path, Leaves& leaves) {
  for (const char* derived : {"/IsZero", "/IsZeroResources", "/TimeHotelWasLeftTicks"}) {
    if (path.ends_with(derived)) return;  // follows from the rest, or from the clock
  }
  if (!json.is_structured() || json.empty()) {
    leaves[path] = json.dump();
    return;
  }
  for (const auto& [key, value] : json.items()) CollectLeaves(value, path + "/" + key, leaves);
}

/// The saved game and the money of all hotels, as the game reads them at its start.
Leaves ReadSave(const std::filesystem::path& saveFolder) {
  engine::AppSetup setup;
  setup.saveFolder = saveFolder;
  engine::App app(std::move(setup));
  const kit::Kit kit(saveFolder);
  game::LoadConfiguration();
  // CheckSave and the migration come before GameData reads the save, so the leaves show what is
  // left after both have dealt with the damage.
  game::CheckSave();
  game::MigrationSystem().ExecuteMigration();
  game::GameData data;
  data.Initialize();
  Leaves leaves;
  CollectLeaves(Json::parse(engine::ToJson(*data.savedGameData)), "/savedGame", leaves);
  for (int i = 1; i <= 11; ++i) {
    // The first hotel's money has no number; the others run from Dollar2 to Dollar11.
    const std::string money = i == 1 ? "Dollar" : "Dollar" + std::to_string(i);
    leaves["/" + money] = std::to_string(app.preferences.GetFloat(money));
  }
  game::ClearServices();
  return leaves;
}

/// An entry that can't be read leaves its list, and those behind it move up.
bool HasMovedUp(const std::string& path, const std::string& value, const Leaves& left, const std::string& damaged) {
  // If "/list/1" was damaged and dropped from [5, 6, 7], the good leaf "/list/2" = 7 is now found
  // at "/list/1". The last part of the path must be a number, and the damage must lie in the same
  // list.
  const auto end = path.rfind('/') + 1;
  const std::string list = path.substr(0, end);
  if (path.find_first_not_of("0123456789", end) != std::string::npos || !damaged.starts_with(list)) return false;
  const auto above = left.find(list + std::to_string(std::stoi(path.substr(end)) - 1));
  return above != left.end() && above->second == value;
}

/// The paths outside the damaged one whose values were lost or changed.
std::string Compare(const Leaves& good, const Leaves& left, const std::string& damaged) {
  std::string lost;
  for (const auto& [path, value] : good) {
    // The slash keeps damage at "/list/1" from excusing "/list/10" as well. Leaves that are new in
    // the damaged save aren't reported.
    const bool isDamaged = path == damaged || path.starts_with(damaged + "/");
    const auto found = left.find(path);
    const bool isLeft = found != left.end() && found->second == value;
    if (!isDamaged && !isLeft && !HasMovedUp(path, value, left, damaged)) lost += path + " ";
  }
  return lost;
}

// --- Games in processes of their own ---

void Play(const std::filesystem::path& saveFolder, const std::string& remoteDocument, int seconds,
          bool buysAll = false) {
  engine::AppSetup setup;
  setup.saveFolder = saveFolder;
  engine::App app(std::move(setup));
  kit::Kit kit(saveFolder);
  // The document has to be in place before Boot is made, so that the start already works with it.
  if (!remoteDocument.empty()) kit.publisher.SetRemoteDocument(remoteDocument);
  const game::Boot boot;
  for (int i = 0; !boot.IsRunning(); ++i) {
    // Without this limit, a start that hangs would keep the child running and the test waiting for
    // it. 3600 steps are a minute at the 60 steps a second used below.
    if (i > 3600) throw std::runtime_error("no hotel was opened");
    app.Step();
  }
  if (buysAll) UnlockAll(*game::The<game::HotelsController>().Session->Hotel);
  for (int i = 0; i < seconds * 60; ++i) app.Step();
}

/// Does the work in a process of its own, so that even a crash costs only one line here. Its complaint is what the work
/// throws or returns.
class Game {
 public:
  template <class Work>
  Game(std::string name, const std::filesystem::path& notes, Work work) : _name(std::move(name)), _notes(notes) {
    // From here two processes run this constructor. The test's own process gets the child's id and
    // returns at once; the child gets 0, does the work and ends below.
    _process = tests::Fork();
    if (_process != 0) return;
    std::string complaint;
    {
      const engine::LogCapture log;
      try {
        complaint = work();
      } catch (const std::exception& error) {
        complaint = error.what();
      }
    }
    // The temporary stream is closed at the end of this statement, so the notes are on disk before
    // _exit, which flushes no streams.
    std::ofstream(_notes) << complaint;
    // The child must not return from here: it would go on with the test as a second copy and
    // remove or rewrite what its parent still needs.
    _exit(complaint.empty() ? 0 : 1);
  }

  /// Empty when all was well.
  std::string Wait() const {
    int status = 0;
    waitpid(_process, &status, 0);
    // A status of 0 means that the child ended by itself and had no complaint. A crash leaves no
    // notes, so it is told by the name of its signal.
    if (status == 0) return {};
    if (WIFSIGNALED(status)) return _name + ": ended by " + strsignal(WTERMSIG(status));
    std::ifstream stream(_notes);
    return _name + ": " + std::string(std::istreambuf_iterator<char>(stream), {});
  }

 private:
  std::string _name;
  std::filesystem::path _notes;
  // The child's id in the test's process, 0 in the child itself.
  pid_t _process = 0;
};

/// Plays as many games as `DAMAGES` says, a few at a time.
template <class MakeGame>
void PlayMany(MakeGame makeGame) {
  const int count = ReadSetting("DAMAGES", 24);
  // One generator serves all games, and the damage is drawn before the fork, so the same seed and
  // count give the same damage again.
  engine::Random random(ReadSetting("DAMAGE_SEED", 1));
  std::vector<Game> games;
  for (int i = 0; i < count; i += kGamesAtOnce) {
    games.clear();
    // The last group may be smaller: 10 games are played as 4, 4 and 2.
    for (int k = i; k < std::min(count, i + kGamesAtOnce); ++k) games.push_back(makeGame(k, random));
    // The whole group is awaited before the next one starts, which keeps the number of processes
    // down and leaves no child behind.
    for (const Game& game : games) {
      const std::string problem = game.Wait();
      CHECK_MESSAGE(problem.empty(), problem);
    }
  }
}

}  // namespace

TEST_CASE("damage to one field of a save costs that field alone") {
  game::RegisterGameTypes();
  const tests::TemporaryFolder folder;
  const auto notes = [&](int i) { return folder.path / ("notes" + std::to_string(i)); };
  // A minute of play with everything bought makes a save with plenty to damage. It runs in a child
  // too, so a crash here fails this case and not the whole program.
  REQUIRE(Game("good", notes(0),
               [&] {
                 Play(folder.path, "", 60, true);
                 return std::string();
               })
              .Wait()
              .empty());
  // Read before ReadSave starts an app in the same folder, so the games get the save just as the
  // first game left it.
  const std::string whole = folder.Read("preferences.json");
  const Leaves good = ReadSave(folder.path);

  PlayMany([&](int i, engine::Random& random) {
    Json json = Unfold(whole);
    const Damage damage = Spoil(json, random);
    const std::string own = std::to_string(i);
    // Games of one group run at the same time, so each needs a save folder of its own.
    folder.Write(own + "/preferences.json", Fold(json));
    return Game(damage.path + " = " + damage.text, notes(i), [&, own, damage] {
      // The comparison comes before the play, since five seconds of play change the money and the
      // progress by themselves.
      const std::string lost = Compare(good, ReadSave(folder.path / own), damage.path);
      Play(folder.path / own, "", 5);
      return lost.empty() ? lost : "lost " + lost;
    });
  });
}

TEST_CASE("a save with damaged letters stays playable, from its last copy or at least with all permanent purchases") {
  game::RegisterGameTypes();
  const tests::TemporaryFolder folder;
  const auto notes = [&](int i) { return folder.path / ("notes" + std::to_string(i)); };
  REQUIRE(Game("good", notes(0),
               [&] {
                 Play(folder.path, "", 60, true);
                 engine::Preferences save(folder.path / "preferences.json");
                 // The purchase is added after the game has closed the save, and the check on
                 // Flush makes sure that it reached the file.
                 save.SetInt("KitPremium", 1);
                 return std::string(save.Flush() ? "" : "it can't be written");
               })
              .Wait()
              .empty());
  const std::string whole = folder.Read("preferences.json");
  const Leaves good = ReadSave(folder.path);

  PlayMany([&](int i, engine::Random& random) {
    std::string text = whole;
    const int place = random.Range(0, static_cast<int>(text.size()));
    // One game in four gets a save that breaks off in the middle; the others get one byte replaced
    // by a value from 1 to 255.
    const bool isCut = random.Range(0, 4) == 0;
    if (isCut) {
      text.resize(place);
    } else {
      text[place] = static_cast<char>(random.Range(1, 256));
    }
    const std::string own = std::to_string(i);
    folder.Write(own + "/preferences.json", text);
    // The store's own record of the purchase stays whole. A game without a copy has to find its
    // way back to KitPremium from here.
    folder.Write(own + "/store.json", R"({"owned": ["quenvale_noads"]})");
    // Games with an even number have an undamaged copy and must lose nothing. The others may lose
    // their progress, but must start and keep the purchase.
    const bool hasCopy = i % 2 == 0;
    if (hasCopy) folder.Write(own + "/preferences.json.last", whole);
    return Game((isCut ? "cut at " : "letter ") + std::to_string(place), notes(i), [&, own, hasCopy]() -> std::string {
      // The paths of leaves start with a slash, so "nothing" matches none and no loss is excused.
      const std::string lost = hasCopy ? Compare(good, ReadSave(folder.path / own), "nothing") : "";
      Play(folder.path / own, "", 5);
      if (!lost.empty()) return "lost " + lost;
      // Looked up after the play, because the purchase may be restored while the game runs.
      return engine::Preferences(folder.path / own / "preferences.json").GetInt("KitPremium") ? "" : "adverts are back";
    });
  });
}

TEST_CASE("damage to one value of a remote document never keeps the game from being played") {
  game::RegisterGameTypes();
  Json documents;
  {
    // The run is needed while the configuration is turned into JSON, and ends with this block,
    // before the first game is forked.
    const tests::TestRun run;
    documents = Unfold(engine::ToJson(game::TessomGameConfig()));
  }
  const tests::TemporaryFolder folder;
  PlayMany([&](int i, engine::Random& random) {
    Json json = documents;
    const Damage damage = Spoil(json, random);
    // The damaged document is folded into its stored form here and moves into the child's work as
    // a copy of its own. There is no save to compare, so the game passes when it opens a hotel and
    // plays for ten seconds.
    return Game(damage.path + " = " + damage.text, folder.path / std::to_string(i), [json = Fold(json)] {
      Play({}, json, 10);
      return std::string();
    });
  });
}
