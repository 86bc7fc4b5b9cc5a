/*
 * Keeps the current set of daily quests, counts game events towards them, pays their prizes and
 * saves the state. FollowQuests drives it in each hotel: it waits for the unlock condition, opens
 * the service, then updates it every frame. Events reach Count, which advances the matching
 * quests; when the time is up, RefreshQuests reports lost prizes and draws anew. _quests is the
 * working copy and _record the saved one, so a change to a quest must be followed by Save, which
 * copies the quests over and tells the listeners.
 */
#include "features/daily_quests/QuestsService.h"

#include <algorithm>
#include <cstdio>

#include "core/Deadline.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "core/Today.h"
#include "economy/PrizeEvent.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "features/daily_quests/QuestDraw.h"
#include "hotel/GameSession.h"
#include "hotel/Unlocked.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerStatsController.h"

namespace game::daily_quests {

namespace {

const Saved<SaveData> kSaved{"DailyQuestsData"};
constexpr auto kDay = engine::TimeSpan::FromDays(1);
constexpr const char* kSource = "daily_quests";
constexpr const char* kAll = "all";  // the prize for doing all of them

/// When a new set of quests is drawn; configured as text, such as "09:00".
DayKind QuestDay() {
  int hours = 0, minutes = 0;
  const std::string& text = Remote().dailyQuestsRefreshDayTime;
  // Both numbers must be read and be in range: "09:30" gives 9 * 60 + 30 = 570 minutes after
  // midnight, while "24:00" or a text without a colon falls back to kQuestDay.
  const bool isTime = std::sscanf(text.c_str(), "%2d:%2d", &hours, &minutes) == 2 && hours >= 0 && hours < 24 &&
                      minutes >= 0 && minutes < 60;
  if (isTime) return {.turnsAt = hours * 60 + minutes, .isDevices = true};
  engine::LogInfo("\"{}\" is no time of day; daily quests come at nine", text);
  return kQuestDay;
}

/// A player whose character has reached the top has no use for tokens, and gets a gem instead.
Price CheckQuestReward(const Price& reward) {
  const bool isOfUse = !The<PlayerService>().StatsController().IsMaxLevel();
  return reward.currency == Currency::Token && !isOfUse ? Price{Currency::Gem, 1} : reward;
}

void TellPrize(const std::string& name, PrizeStep step) {
  The<GameEventSystem>().Emit(PrizeEvent{kSource, name, step});
}

}  // namespace

void QuestSaveData::Describe(engine::Fields<QuestSaveData>& fields) {
  using T = QuestSaveData;
  fields.Add<&T::progress>("progress").Add<&T::softReward>("softReward").Add<&T::claimed>("claimed");
  fields.Add<&T::completedOrderNumber>("completedOrderNumber").Add<&T::premium>("premium");
}

void SaveData::Describe(engine::Fields<SaveData>& fields) {
  using T = SaveData;
  fields.Add<&T::activeQuests>("activeQuests").Add<&T::nextUpdateTimeTicks>("nextUpdateTimeTicks");
  fields.Add<&T::allQuestRewardClaimed>("allQuestRewardClaimed").Add<&T::questsUpdateCount>("questsUpdateCount");
  fields.Add<&T::activeQuestsGameplayTime>("activeQuestsGameplayTime");
}

QuestsService::QuestsService() : _data(QuestsData::Read()) {
  if (Remote().areDailyQuestsEnabled == 0) CloudPlayerPrefs::SetString("DailyQuestsData", "");
}

// --- In a hotel ---

engine::Task<> FollowQuests(GameSession& hotel) {
  if (Remote().areDailyQuestsEnabled == 0) co_return;
  auto& quests = The<QuestsService>();
  co_await Unlocked(hotel, quests._data.unlockCondition);
  quests.Open(hotel);
  for (;;) {
    co_await engine::NextUpdate();
    quests.Update(engine::App::Get().time.delta);
  }
}

void QuestsService::Open(GameSession& hotel) {
  // A set already in memory is kept when another hotel opens; only the listener below is added for
  // each hotel.
  if (_quests.empty()) Restore();
  // The listener belongs to the hotel and not to this service, hence the check that the service
  // still exists.
  The<GameEventSystem>().Listener.Add({hotel, [self = engine::Ref(*this)](const IEvent& evt) {
                                         if (self) self->Count(evt);
                                       }});
}

void QuestsService::Update(float seconds) {
  // Not saved at once: the time reaches the disk with the next Save.
  _record.activeQuestsGameplayTime += seconds;
  if (TimeBeforeRefreshLeft().ticks <= 0) RefreshQuests();
}

/// Also zero when the next set is more than two days away: the device's date was set back.
engine::TimeSpan QuestsService::TimeBeforeRefreshLeft() const {
  const auto next = engine::Date::FromUnixTicks(_record.nextUpdateTimeTicks), now = Now(kQuestDay);
  return IsOver(next, now, kDay) ? engine::TimeSpan() : next - now;
}

void QuestsService::Restore() {
  const bool isFirst = !kSaved.IsSet() || CloudPlayerPrefs::GetString("DailyQuestsData").empty();
  if (isFirst) Tell(QuestNews::Unlocked);
  _record = kSaved.Get();
  // Only the player's state comes from the save; target and reward are taken from the present
  // data. A saved quest whose id is no longer there is dropped.
  for (const auto& [id, state] : _record.activeQuests) {
    if (const QuestInfo* info = _data.GetQuestInfoById(id)) _quests.push_back(Make(*info, state));
  }
  // The old quests are restored before an outdated set is replaced, so that Expire can still
  // report their unclaimed prizes.
  if (_quests.empty() || TimeBeforeRefreshLeft().ticks <= 0) RefreshQuests();
  // Needed when the saved set is still good, as then nothing has called Save.
  OnQuestsUpdated.Raise();
}

// --- A new set ---

void QuestsService::RefreshQuests() {
  // Must come first: it looks at the old quests and at the old allQuestRewardClaimed, both of
  // which are reset below.
  Expire();
  _quests.clear();
  _record.activeQuestsGameplayTime = 0;
  ++_record.questsUpdateCount;
  const auto drawn = ChooseQuests();
  for (int place = 0; place < std::ssize(drawn); ++place) {
    // The last places are the premium ones. With 5 positions and 2 premium slots, the places 3 and
    // 4, counted from 0, are premium.
    const bool isPremium = place >= _data.positions - _data.premiumSlotsCount;
    _quests.push_back(Make(*drawn[place], {.premium = isPremium}));
    TellPrize(drawn[place]->questId, PrizeStep::Offered);
    Tell(QuestNews::Drawn, &_quests.back());
  }
  // Set even if nothing could be drawn, so that Update doesn't try again on every frame.
  _record.nextUpdateTimeTicks = Tomorrow(QuestDay()).UnixTicks();
  _record.allQuestRewardClaimed = false;
  Save();
}

void QuestsService::Expire() {
  for (const Quest& quest : _quests) {
    if (quest.HasPrize()) TellPrize(quest.info.questId, PrizeStep::Expired);
  }
  if (CanClaimAll()) TellPrize(kAll, PrizeStep::Expired);
}

/// Draws only quests that can be completed in the open hotel today.
std::vector<const QuestInfo*> QuestsService::ChooseQuests() const {
  std::vector<Choice> lists(static_cast<std::size_t>(_data.positions));
  for (const QuestInfo& quest : _data.quests) {
    // Skips a quest whose target is higher than what its kind has left: with 3 left, a target of 5
    // is out and a target of 3 is in.
    if (quest.kind->left() < quest.targetValue) continue;
    // A quest may be a candidate for several places. Positions count from 1 and the lists from 0,
    // so each position must lie between 1 and _data.positions.
    for (const int position : quest.positions) lists[position - 1].push_back(&quest);
  }
  return DrawByPosition(lists);
}

Quest QuestsService::Make(const QuestInfo& info, const QuestSaveData& state) const {
  Quest quest{state, info, CheckQuestReward(info.reward)};
  // The multiplier comes after the exchange of tokens, so a premium quest can give 2 gems at a
  // multiplier of 2. Halves go to the even number: 3 at a multiplier of 1.5 is 4.5 and becomes 4.
  if (quest.premium) quest.reward.value = engine::RoundHalfEven(quest.reward.value * _data.premiumRewardMultiplier);
  return quest;
}

// --- Progress ---

void QuestsService::Count(const IEvent& evt) {
  // One event can advance several quests at once.
  for (Quest& quest : _quests) {
    if (const int steps = quest.info.kind->count(evt); steps > 0) Advance(quest, steps);
  }
}

void QuestsService::Advance(Quest& quest, int steps) {
  // This makes completion happen once per quest, and with it the Earned and Done reports below.
  if (quest.IsCompleted()) return;
  quest.progress += steps;
  // A quest with a single step goes straight to Done without reporting progress.
  if (quest.info.targetValue > 1) Tell(QuestNews::Progress, &quest);
  if (quest.IsCompleted()) {
    // The progress was raised above, so the amount already includes this quest: the first one
    // completed gets 1.
    quest.completedOrderNumber = CompletedQuestsAmount();
    TellPrize(quest.info.questId, PrizeStep::Earned);
    // Only the quest that completes the set gets here with CanClaimAll true, so the common prize
    // is reported as earned once.
    if (CanClaimAll()) TellPrize(kAll, PrizeStep::Earned);
    Tell(QuestNews::Done, &quest);
  }
  Save();
}

void QuestsService::CompleteAllQuests() {
  for (Quest& quest : _quests) Advance(quest, quest.info.targetValue - quest.progress);
}

int QuestsService::CompletedQuestsAmount() const {
  return static_cast<int>(std::ranges::count_if(_quests, &Quest::IsCompleted));
}

// --- Prizes ---

bool QuestsService::HasPrize() const { return CanClaimAll() || std::ranges::any_of(_quests, &Quest::HasPrize); }

bool QuestsService::CanClaimAll() const {
  // Without the check for an empty set, 0 completed of 0 would count as a prize. Claimed quests
  // still count as completed, so the order of claiming doesn't matter.
  return !_quests.empty() && !IsAllClaimed() && CompletedQuestsAmount() == std::ssize(_quests);
}

Price QuestsService::AllQuestsReward() const { return CheckQuestReward(_data.allQuestsReward); }

// The pointer leads into _quests and is good only until the set is replaced.
Quest* QuestsService::Find(const std::string& id) {
  const auto found = std::ranges::find_if(_quests, [&](const Quest& quest) { return quest.info.questId == id; });
  return found == _quests.end() ? nullptr : &*found;
}

void QuestsService::ClaimQuestReward(const std::string& id, engine::Ref<engine::Node> from) {
  Quest* quest = Find(id);
  if (!quest || !quest->HasPrize()) return;
  // Marked and saved before the payment, so a second call for the same quest stops at HasPrize and
  // pays nothing.
  quest->claimed = true;
  Save();
  The<Wallet>().Accrue(quest->reward, {.place = "daily_quest_progress", .from = std::move(from)});
  TellPrize(id, PrizeStep::Paid);
  Tell(QuestNews::Claimed, quest);
}

void QuestsService::ClaimTotalQuestsAmountReward(engine::Ref<engine::Node> from) {
  if (!CanClaimAll()) return;
  // The same order as for a single quest: the flag closes CanClaimAll before anything is paid.
  _record.allQuestRewardClaimed = true;
  Save();
  The<Wallet>().Accrue(AllQuestsReward(), {.place = "daily_quest_reward", .from = std::move(from)});
  TellPrize(kAll, PrizeStep::Paid);
  Tell(QuestNews::AllClaimed);
}

void QuestsService::ReportRedirect(const std::string& id) const {
  // Find isn't const because it hands out a quest that can be changed; here the quest is only
  // read.
  if (const Quest* quest = const_cast<QuestsService*>(this)->Find(id)) Tell(QuestNews::Redirect, quest);
}

void QuestsService::Tell(QuestNews news, const Quest* quest) const {
  QuestEvent event{news, _record.questsUpdateCount, static_cast<int>(_record.activeQuestsGameplayTime)};
  // Without a quest the event carries the prize for the whole set, and the fields below keep their
  // defaults.
  event.reward = quest ? quest->reward : AllQuestsReward();
  if (quest) {
    event.id = quest->info.questId;
    event.type = quest->info.look.type;
    event.isPremium = quest->premium;
    event.steps = quest->progress;
    event.targetSteps = quest->info.targetValue;
    event.place = quest->completedOrderNumber;
  }
  The<GameEventSystem>().Emit(event);
}

void QuestsService::Save() {
  _record.activeQuests.Clear();
  // The assignment keeps only the QuestSaveData part of the quest; its info and reward are worked
  // out again by Make when the game is loaded.
  for (const Quest& quest : _quests) _record.activeQuests[quest.info.questId] = quest;
  kSaved.Set(_record);
  OnQuestsUpdated.Raise();
}

}  // namespace game::daily_quests
