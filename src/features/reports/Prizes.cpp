/*
 * Reports daily quests, the daily gift, income boosters and the rewards of the bank. HearOfPrizes
 * offers an event to the handlers, and quests and gifts are then split further by their news
 * field, as one event type stands for several moments. Details that don't fit the numbers of a
 * report travel as JSON text in its last argument. Nothing is stored here: a report is built from
 * its event alone, apart from a lookup of which currencies are soft.
 */
#include "economy/BankRewardEvent.h"
#include "economy/CurrencyData.h"
#include "economy/GiftEvent.h"
#include "economy/PlayerSkinType.h"
#include "economy/QuestEvent.h"
#include "economy/TransportType.h"
#include "features/reports/Telling.h"
#include "hotel/money/IncomeBooster.h"

/// Reports about what the player gets for coming back each day, and for what he does.
namespace game::reports {

namespace {

using engine::Json, engine::ToName;

// --- Daily quests ---

Json Describe(const QuestEvent& quest) {
  // The part common to reports about a single quest; callers add steps, place or reward to it.
  return {{"Name", quest.id}, {"Type", ToName(quest.type)}, {"Class", quest.isPremium ? "premium" : "regular"}};
}

void Add(Json& json, const Price& reward) {
  // Any currency other than gems is reported as "Token", so a quest that pays in something else
  // needs a case of its own here.
  json["Reward_Type"] = reward.currency == Currency::Gem ? "Hard_Currency" : "Token";
  json["Reward_Amount"] = Whole(reward.value);
}

void QuestWasClaimed(const QuestEvent& quest) {
  Json json = Describe(quest);
  json["Total_Steps"] = quest.targetSteps;
  json["Quest_Number"] = quest.place;
  Add(json, quest.reward);
  Publisher().Track("daily_quest_reward_claimed", {quest.set, quest.seconds}, {json.dump()});
}

void AllQuestsWereClaimed(const QuestEvent& all) {
  // There is no single quest to describe, so its fields are sent as null or 0. The keys stay the
  // same as in QuestWasClaimed, and both reports can be read alike.
  Json json = {{"Name", nullptr}, {"Type", nullptr}, {"Class", nullptr}, {"Total_Steps", 0}, {"Quest_Number", 0}};
  Add(json, all.reward);
  Publisher().Track("all_daily_quests_completed", {all.set, all.seconds}, {json.dump()});
}

void QuestChanged(const QuestEvent& quest) {
  // Built before the switch because several cases extend it. The two claims ignore it: one builds
  // its own, and the other has no quest to describe.
  Json json = Describe(quest);
  switch (quest.news) {
    case QuestNews::Unlocked: return Publisher().TrackAlone("daily_quests_screen_unlocked");
    case QuestNews::Drawn: return Publisher().Track("daily_quest_available", {quest.set}, {json.dump()});
    case QuestNews::Claimed: return QuestWasClaimed(quest);
    case QuestNews::AllClaimed: return AllQuestsWereClaimed(quest);
    case QuestNews::Progress:
      // Progress tells the steps made and the steps needed but no time; the time is sent when the
      // quest is done or claimed.
      json["Total_Steps"] = quest.targetSteps;
      json["Steps"] = quest.steps;
      return Publisher().Track("daily_quest_progress", {quest.set}, {json.dump()});
    case QuestNews::Done:
      json["Total_Steps"] = quest.targetSteps;
      json["Quest_Number"] = quest.place;
      return Publisher().Track("daily_quest_done", {quest.set, quest.seconds}, {json.dump()});
    case QuestNews::Redirect:
      // Built anew from the common part, with the target but without the steps made so far.
      return Publisher().Track("daily_quest_redirect", {quest.set},
                               {Json{{"Name", json["Name"]},
                                     {"Type", json["Type"]},
                                     {"Total_Steps", quest.targetSteps},
                                     {"Class", json["Class"]}}
                                    .dump()});
  }
}

// --- The gift a day ---

/// Sums by kind, as texts.
std::string ToText(const GiftEvent& gift) {
  std::int64_t gems = 0, tokens = 0, money = 0, vehicles = 0;
  std::string skin;
  for (const auto& [name, count] : gift.rewards) {
    // A name may be that of a currency, a vehicle or a skin, so it is tried as each. If it isn't a
    // currency the result is empty, which equals neither Gem nor Token, and the checks for vehicle
    // and skin still follow.
    const auto currency = engine::FromName<Currency>(name);
    if (currency == Currency::Gem) gems += Whole(count);
    if (currency == Currency::Token) tokens += Whole(count);
    if (currency && The<CurrencyData>().IsSoftCurrency(*currency)) money += Whole(count);
    if (engine::FromName<TransportType>(name)) vehicles += Whole(count);
    // There is room for one skin only: with two in the same gift, the later one is reported.
    if (engine::FromName<PlayerSkinType>(name)) skin = name;
  }
  // Kinds that the gift doesn't hold are sent as "0", and a missing skin as an empty text. A gift
  // of 5 gems and 2 tokens gives hard "5", token "2", soft "0" and transport "0".
  return Json{{"how", gift.isDoubled ? "ad_reward" : "free"},
              {"type", gift.news == GiftNews::PrizeTaken ? "progress" : "daily"},
              {"hard", std::to_string(gems)},
              {"token", std::to_string(tokens)},
              {"soft", std::to_string(money)},
              {"transport", std::to_string(vehicles)},
              {"double_reward", "0"},
              {"skin", skin}}
      .dump();
}

void GiftChanged(const GiftEvent& gift) {
  // Both ways of taking send the same report; the "type" in ToText tells the daily gift from the
  // prize for progress.
  if (gift.news == GiftNews::Taken || gift.news == GiftNews::PrizeTaken) {
    return Publisher().TrackTagged("daily_marathon_get", std::to_string(gift.step), {gift.day, gift.inRow},
                                   {ToText(gift)});
  }
  // Whatever is neither taken nor available counts as opened. Day 9, step 2 and 4 in a row are
  // sent as "9_2_4".
  Publisher().Track(gift.news == GiftNews::Available ? "daily_marathon_available" : "daily_marathon_open", {},
                    {fmt::format("{}_{}_{}", gift.day, gift.step, gift.inRow)});
}

// --- Boosters, and the offers of the shop ---

void BoosterBegan(const DailyIncomeBoosterActivatedEvent& booster) {
  const Json extra = {{"Type", booster.DoubleReward ? 1 : 0}, {"How", booster.Source}};
  Publisher().Track("get_daily_reward", {booster.Duration}, {extra.dump()});
}

// The event matters only by its coming, so its parameter has no name and no values are sent.
void BankOpened(const BankBonusRewardsUnlocked&) { Publisher().Track("bank_reward_unlock"); }

void BankPaid(const BankRewardAcquiredEvent& reward) {
  const Json extra = {{"number", reward.number}, {"how", reward.how}, {"type", reward.type}};
  Publisher().Track("bank_reward_get", {reward.RewardValue, reward.PreRewardValue}, {extra.dump()});
}

}  // namespace

// The handlers take different event types, so their order here doesn't matter. A new handler must
// be added to this list to be heard.
void HearOfPrizes(const IEvent& evt) {
  On(evt, QuestChanged);
  On(evt, GiftChanged);
  On(evt, BoosterBegan);
  On(evt, BankOpened);
  On(evt, BankPaid);
}

}  // namespace game::reports
