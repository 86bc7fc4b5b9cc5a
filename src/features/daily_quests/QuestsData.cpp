/*
 * Builds the list of daily quests from two sources: the config asset gives the looks and the
 * number of positions, and a JSON document gives steps, rewards and slots. Read loads the asset
 * first, because FillRemote matches each row of the document against those looks. The authored
 * document is laid down before the remote one, so that there are quests to fall back on.
 */
#include "features/daily_quests/QuestsData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "core/EnumText.h"
#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/data/Records.h"

namespace game::daily_quests {

namespace {

constexpr const char* kProblem = "A part of the daily quests is refused: ";
constexpr Limits kSteps = {1, 10000};

struct AllQuestsRemoteData {
  int premiumSlotsCount = 0, reward = 0;
  std::string currency;
  static void Describe(engine::Fields<AllQuestsRemoteData>& fields) {
    using T = AllQuestsRemoteData;
    fields.Add<&T::premiumSlotsCount>("premiumSlotsCount").Add<&T::currency>("allQuestsCurrency");
    fields.Add<&T::reward>("allQuestsReward");
  }
};

}  // namespace

/// A row of the remote document.
struct QuestRemoteData {
  // Kept out of the unnamed namespace because ReadQuest, a member of QuestsData, takes it as a
  // parameter.
  std::string id, currency, slot;
  int steps = 0, reward = 0;
  static void Describe(engine::Fields<QuestRemoteData>& fields) {
    using T = QuestRemoteData;
    fields.Add<&T::id>("id").Add<&T::steps>("steps").Add<&T::currency>("currency").Add<&T::reward>("reward");
    fields.Add<&T::slot>("slot");
  }
};

void QuestLook::Describe(engine::Fields<QuestLook>& fields) {
  using T = QuestLook;
  // Required applies to the field just before it. The two tables by hotel may be absent, as IconIn
  // and DescriptionIn then use the general value.
  fields.Add<&T::kind>("kind").Required().Add<&T::type>("type").Required().Add<&T::icon>("icon").Required();
  fields.Add<&T::description>("description").Required().Add<&T::descriptionByHotel>("descriptionByHotel");
  fields.Add<&T::iconByHotel>("iconByHotel").Add<&T::ids>("ids").Required();
}

const engine::SpriteRef& QuestLook::IconIn(HotelId hotel) const {
  const engine::SpriteRef* own = iconByHotel.Find(hotel);
  return own ? *own : icon;
}

LocalizationKeys QuestLook::DescriptionIn(HotelId hotel) const {
  const LocalizationKeys* own = descriptionByHotel.Find(hotel);
  return own ? *own : description;
}

void QuestsData::Describe(engine::Fields<QuestsData>& fields) {
  using T = QuestsData;
  fields.Add<&T::unlockCondition>("unlockCondition").Required().Add<&T::positions>("positions");
  // The asset's "quests" are the looks; the member `quests` is filled by FillRemote.
  fields.Add<&T::premiumRewardMultiplier>("premiumRewardMultiplier").Add<&T::looks>("quests").Required();
}

void QuestsData::Check(engine::ReadLog& log) const {
  for (const QuestLook& look : looks) {
    // The try is inside the loop so that one unknown kind doesn't hide the others from the log.
    try {
      FindKind(look.kind);
    } catch (const std::exception& error) {
      log.Error(error.what());
    }
  }
}

QuestsData QuestsData::Read() {
  QuestsData data;
  engine::App::Get().assets.Read("DailyQuests", data);
  const std::string& authored = DefaultDocument("dailyQuests");
  data.FillRemote(authored);
  // An identical document would only give the same quests again.
  if (Remote().dailyQuests != authored) data.FillRemote(Remote().dailyQuests);
  return data;
}

void QuestsData::FillRemote(const std::string& document) {
  Attempt(kProblem, [&] {
    const engine::Json remote = engine::ParseJsonText(document);
    const auto all = engine::ReadJson<AllQuestsRemoteData>(remote);
    const Price reward = {NeedEnum<Currency>(all.currency, LetterCase::Ignored),
                          static_cast<float>(limits::kReward.Check(all.reward))};
    const int premium = static_cast<int>(Limits{0, 1.0 * positions}.Check(all.premiumSlotsCount));
    // Everything is collected in locals and assigned after the last step that can throw, so a
    // refused document leaves the earlier quests, reward and premium slots as they were.
    std::vector<QuestInfo> found;
    ForEachRow(remote.at("questsList"), kProblem, [&](const std::string&, const engine::Json& row) {
      found.push_back(ReadQuest(engine::ReadJson<QuestRemoteData>(row)));
    });
    if (found.empty()) throw std::runtime_error("no quest is left");
    quests = std::move(found);
    allQuestsReward = reward;
    premiumSlotsCount = premium;
  });
}

QuestInfo QuestsData::ReadQuest(const QuestRemoteData& row) const {
  // Several ids can share one look; the first look that lists the id is taken.
  const auto look = std::ranges::find_if(looks, [&](const QuestLook& one) { return Contains(one.ids, row.id); });
  if (look == looks.end()) throw std::runtime_error(fmt::format("\"{}\" is no quest of this game", row.id));
  QuestInfo quest{.questId = row.id, .look = *look, .kind = &FindKind(look->kind)};
  quest.targetValue = static_cast<int>(kSteps.Check(row.steps));
  // An unknown currency in a row becomes Dollar, while the reward for all quests goes through
  // NeedEnum and has no such default.
  quest.reward = {ParseEnum<Currency>(row.currency, LetterCase::Ignored).value_or(Currency::Dollar),
                  static_cast<float>(limits::kReward.Check(row.reward))};
  // Each character is one position: "13" gives 1 and 3, and an empty slot gives none. Positions
  // above 9 can't be written this way.
  for (const char digit : row.slot) {
    quest.positions.push_back(static_cast<int>(Limits{1, 1.0 * positions}.Check(digit - '0')));
  }
  return quest;
}

const QuestInfo* QuestsData::GetQuestInfoById(const std::string& id) const {
  const auto found = std::ranges::find(quests, id, &QuestInfo::questId);
  // Points into `quests`, so it doesn't outlive a successful FillRemote, which replaces the
  // vector. Null for an unknown id.
  return found == quests.end() ? nullptr : &*found;
}

}  // namespace game::daily_quests
