/*
 * Runs a repeating timed event in which purchases bring rosettes, rosettes open stages, and stages
 * pay prizes on a free and a paid track. The saved keys hold state, times and counters, while the
 * prizes are kept in memory and written back by Save. Check runs every second and when a hotel
 * opens, and moves the event from running through a last chance to the pause and round again.
 * Purchases arrive through Hear, which leads to AddTokens and OpenStages. OnChanged is raised
 * after the new values are stored, so listeners can read them straight away.
 */
#include "features/grand_opening/CascadingAwardsService.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "economy/PrizeEvent.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/UpgradeCounter.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "features/grand_opening/Reports.h"
#include "features/grand_opening/RosetteZones.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/money/NextPrice.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/Popup.h"

namespace game::grand_opening {

using engine::Date, engine::TimeSpan;
using enum EventState;

namespace {

struct SaveData {
  std::vector<RewardItem> rewards;
  static void Describe(engine::Fields<SaveData>& fields) { fields.Add<&SaveData::rewards>("RewardsItems"); }
};

const Saved<int> kState{"CascadingEventStateKey"};
const Saved<int> kNumber{"CascadingEventNumberKey"};
const Saved<std::string> kStart{"CascadingEventStartTimeKey"};  // ticks since 1970, local
const Saved<std::string> kEnd{"CascadingEventEndTimeKey"};
const Saved<int> kStage{"CascadingCurrentStageKey"};
const Saved<int> kTokens{"CascadingTokenKey"};
const Saved<int> kIsTrackBought{"CascadingTrackUnlockedKey"};
const Saved<int> kIsUnlocked{"CascadingFeatureUnlickedKey"};
const Saved<SaveData> kRewards{"CascadingRewardStatusKey"};

TimeSpan Length() { return TimeSpan::FromMinutes(Remote().CascadingEventTimeInMinutes); }
// This and the pause are counted from the stored end whenever they are needed, whereas the running
// time is fixed in the stored end when an event starts.
TimeSpan LastChanceLength() { return TimeSpan::FromMinutes(Remote().CascadingAwardLastChanceTime); }
TimeSpan PauseLength() { return TimeSpan::FromMinutes(Remote().CascadingEventRestartTimeInMinutes); }

// Text that was never set reads as 1970, so Check and TimeToNext test for an empty end before they
// count from it.
Date Read(const Saved<std::string>& time) { return Date::FromUnixTicks(std::atoll(time.Get().c_str())); }
void Write(const Saved<std::string>& time, Date date) { time.Set(std::to_string(date.UnixTicks())); }

/// A player who has been offered this many upgrades has hardly any left, so no event starts for him.
bool IsAtTheTop() { return kUpgradeCounter.Get() >= Remote().CascadingAwardMaxPlayerLevel; }
/// Nobody hears it while no hotel is open.
void TellPrize(const RewardItem& item, PrizeStep step) {
  const auto events = ServiceLocator<GameEventSystem>::Shared();
  const char* track = item.track == Track::Pro ? "golden " : "";
  if (events) events->Emit(PrizeEvent{"grand_opening", fmt::format("{}stage {}", track, item.slot + 1), step});
}

bool IsOn() { return Remote().IsCascadingAwardsEnabled == 1 && ServiceLocator<Cashier>::IsRegistered(); }

}  // namespace

void RewardItem::Describe(engine::Fields<RewardItem>& fields) {
  using T = RewardItem;
  fields.Add<&T::track>("Track").Add<&T::slot>("Slot").Add<&T::costInBalloon>("CostInBalloon");
  fields.Add<&T::skipCost>("SkipCost").Add<&T::state>("State").Add<&T::skipedCost>("SkipedCost");
}

CascadingAwardsService::CascadingAwardsService() {
  // Leaving here keeps the configuration without stages, which makes IsEnabled false and State
  // None, and no timer is started.
  if (!IsOn()) return;
  _config = CascadingAwardsConfig::Read();
  Restore();
  // Comes after Restore because unlocking may happen at once and start an event, which replaces
  // the restored prizes.
  if (kIsUnlocked.Get() != 1) FollowUnlock();
  if (Remote().CascadingEventTestReview == 1) StartEvent();
  // Runs on real time, so a slowed or paused game doesn't hold up the event.
  engine::CallEvery(*this, 1, [this] { Check(); }).IgnoreTimeScale();
}

CascadingAwardsService::~CascadingAwardsService() = default;

/// The configured stages may have changed since the last start; prizes that were open or taken stay so.
void CascadingAwardsService::Restore() {
  const auto saved = kRewards.Get().rewards;
  // The list is built from the present configuration, so costs are the new ones; only the state
  // and the gems paid are carried over from the saved item with the same track and slot.
  _rewards = NewRewards();
  // If ten stages shrink to eight, a saved stage 9 becomes 7, the last index.
  kStage.Set(std::clamp(CurrentStage(), 0, StageCount() - 1));
  for (RewardItem& item : _rewards) {
    const auto known = std::ranges::find_if(
        saved, [&](const RewardItem& one) { return one.track == item.track && one.slot == item.slot; });
    if (known != saved.end()) {
      item.state = known->state;
      // A prize without a saved item opens if its stage has been reached already. With no saved
      // list at all, that opens the first stage.
      item.skipedCost = known->skipedCost;
    } else if (item.slot <= CurrentStage()) {
      item.state = OpenStateOf(item.track);
    }
  }
}

// --- When ---

EventState CascadingAwardsService::State() const { return IsEnabled() ? static_cast<EventState>(kState.Get()) : None; }
TimeSpan CascadingAwardsService::TimeLeft() const { return std::max(Read(kEnd) - Now(), TimeSpan()); }
TimeSpan CascadingAwardsService::TimePassed() const { return Now() - Read(kStart); }
TimeSpan CascadingAwardsService::TimeToClose() const {
  // With an end at 12:00 and a last chance of 60 minutes, this gives 40 minutes at 12:20, when
  // TimeLeft is already zero.
  return State() == LastChance ? std::max(Read(kEnd) + LastChanceLength() - Now(), TimeSpan()) : TimeLeft();
}

std::optional<TimeSpan> CascadingAwardsService::TimeToNext() const {
  if (!IsEnabled() || kIsUnlocked.Get() != 1 || kEnd.Get().empty()) return std::nullopt;
  // Not cut off at zero: it turns negative when the pause has passed and no new event has started.
  // While an event runs, it covers the rest of the event plus the pause.
  return Read(kEnd) + PauseLength() - Now();
}

void CascadingAwardsService::FollowUnlock() {
  _unlockTracker = ConditionTracker::CreateNewTracker(
      The<HotelsController>(), The<HotelsData>().GetUnlockConditionByFeature(FeatureType::CascadeEvent));
  // Without a tracker there is nothing to wait for, so the event unlocks at once.
  if (!_unlockTracker || _unlockTracker->IsFulFilled()) return Unlock();
  _unlockTracker->OnConditionFulFilled.Add({*this, [this](ConditionTracker&) { Unlock(); }});
}

/// The purchase that unlocks the event doesn't bring rosettes yet.
void CascadingAwardsService::Unlock() {
  // The member is emptied first while the local pointer keeps the tracker alive, as this may run
  // inside the tracker's own callback.
  if (const auto ending = std::exchange(_unlockTracker, nullptr)) ending->Deinitialize();
  // Nothing is saved here, so the condition is looked at again when the service is next created.
  if (IsAtTheTop()) return;
  kIsUnlocked.Set(1);
  _unlockedInFrame = engine::App::Get().time.frame;
  // A stored start means that an event has run before; the next one is then left to Check.
  if (kStart.Get().empty()) StartEvent();
}

void CascadingAwardsService::OpenHotel(GameSession& hotel) {
  if (!IsEnabled()) return;
  _hotel = hotel;
  // Tied to the hotel, so that purchases are heard only as long as it is open.
  The<GameEventSystem>().Listener.Add({hotel, [this](const IEvent& evt) {
                                         if (const auto* bought = evt.As<ItemUpgradeEvent>()) Hear(*bought);
                                       }});
  if (IsOpen()) {  // its stages may have become cheaper
    OpenStages();
    OnChanged.Raise();
  }
  Check();
}

/// When the event's time is up, the player gets a last chance to buy the golden track, unless he has bought it already
/// or was away until that chance had passed as well.
void CascadingAwardsService::Check() {
  // Prizes in money are priced by the open hotel, so the event doesn't move on without one. An
  // empty end means that no event has ever started.
  if (!_hotel || !ServiceLocator<GameSession>::IsRegistered() || kEnd.Get().empty()) return;
  const Date end = Read(kEnd), now = Now();
  const bool isLastChanceOver = IsOver(end + LastChanceLength(), now, Length() + LastChanceLength());
  switch (State()) {
    case None: break;
    case InProgress:
      if (!IsOver(end, now, Length())) break;
      // Take an end at 12:00 and a last chance of one hour. A hotel opened at 12:30 gets the last
      // chance, one opened at 14:00 goes straight to the payout, and so does a player with the
      // golden track at either time.
      IsTrackBought() || isLastChanceOver ? Finish() : SetState(LastChance);
      break;
    case LastChance:
      if (isLastChanceOver) Finish();
      break;
    case InCooldown:
      // A player at the top stays in the pause.
      if (IsOver(end + PauseLength(), now, PauseLength()) && !IsAtTheTop()) StartEvent();
      break;
  }
}

/// Listeners are told only after everything has been reset.
void CascadingAwardsService::StartEvent() {
  ResetProgress();
  kNumber.Set(kNumber.Get() + 1);
  Write(kStart, Now());
  Write(kEnd, Now() + Length());
  SetState(InProgress);
  reports::Started(*this);
}

/// The pause begins now, so it has its full length even if the game was closed at the end of the event.
void CascadingAwardsService::Finish() {
  Write(kEnd, Now());
  // Reported while the state and the untaken prizes are still as the event left them.
  reports::Ended(*this);
  PayAndRest();
}

// Prizes that were won but not taken are paid here, so they aren't lost. Those of an unbought
// golden track stay Available until the next event resets them, which lets a late purchase still
// pay them. The popup comes last, after listeners know of the pause.
void CascadingAwardsService::PayAndRest() {
  const game::Rewards owed = Take(RewardState::Pending);
  SetState(InCooldown);
  Present(owed);
}

void CascadingAwardsService::StartForTest() {
  if (IsEnabled()) StartEvent();
}

// Skips the last chance, even for a player without the golden track.
void CascadingAwardsService::EndForTest() {
  if (!IsOpen()) return;
  Write(kEnd, Now());
  PayAndRest();
}

void CascadingAwardsService::SetState(EventState state) {
  // Stored before the events are raised, since listeners may ask State.
  kState.Set(static_cast<int>(state));
  OnChangeEventState.Raise(state);
  OnChanged.Raise();
}

void CascadingAwardsService::ResetProgress() {
  // Must be cleared before NewRewards, which asks whether the track is bought; otherwise the first
  // golden prize would start as Pending.
  kIsTrackBought.Set(0);
  kStage.Set(0);
  kTokens.Set(0);
  kPaidZones.Set(0);
  _rewards = NewRewards();
  Save();
  for (const RewardItem& item : _rewards) {
    if (item.state == RewardState::Pending) TellPrize(item, PrizeStep::Earned);
  }
}

/// Only the first stage is open.
std::vector<RewardItem> CascadingAwardsService::NewRewards() const {
  // Two items for each stage, free before golden, in order of stages: three stages give six items.
  std::vector<RewardItem> rewards;
  for (int slot = 0; slot < StageCount(); ++slot) {
    const auto& stage = _config.stages[slot];
    for (const Track track : {Track::Free, Track::Pro}) {
      const RewardState state = slot == 0 ? OpenStateOf(track) : RewardState::Locked;
      rewards.push_back({track, slot, stage.cost, stage.skipCost, state});
    }
  }
  return rewards;
}

// The free track waits to be taken as soon as its stage is reached; the golden one does so only
// once it is bought.
RewardState CascadingAwardsService::OpenStateOf(Track track) const {
  return track == Track::Free || IsTrackBought() ? RewardState::Pending : RewardState::Available;
}

void CascadingAwardsService::Save() const { kRewards.Set({_rewards}); }

// --- Rosettes ---

int CascadingAwardsService::CurrentStage() const { return kStage.Get(); }
int CascadingAwardsService::TokenCount() const { return kTokens.Get(); }

int CascadingAwardsService::NeededTokens() const {
  const int next = CurrentStage() + 1;
  // At least 1, because 0 means that no stage is left. It also makes each round of the loop in
  // OpenStages use up a rosette.
  return next < StageCount() ? std::max(_config.stages[next].cost, 1) : 0;
}

void CascadingAwardsService::Hear(const ItemUpgradeEvent& bought) {
  // The frame is compared because the unlocking purchase may be heard in the same frame, after
  // Unlock has already started the event.
  if (bought.force || !bought.item || engine::App::Get().time.frame == _unlockedInFrame) return;
  const BaseUpgrader& item = *bought.item;
  const engine::Node* zone = item.UnlockZoneRoot();
  AddTokens(item.upgradeEventType, item.Level(), _config.GetTokenCount(item.upgradeEventType, item.Level()),
            (zone ? *zone : item.GetNode()).Position());
}

void CascadingAwardsService::AddTokens(UpgradeEventType kind, int level, int count, engine::vec3 from) {
  // The last chance brings no rosettes, as only a running event counts as income.
  if (count <= 0 || !IsIncomeStatus()) return;
  reports::TokensAdded(*this, kind, level, count);
  kTokens.Set(TokenCount() + count);
  OpenStages();
  // Stages have been paid for by now, so TokenCount may be lower than the number just earned.
  OnTokensEarned.Raise({count, from});
  OnChanged.Raise();
}

/// One purchase may open several stages.
void CascadingAwardsService::OpenStages() {
  // Seven rosettes with two stages at 3 each open both and leave 1.
  while (NeededTokens() > 0 && TokenCount() >= NeededTokens()) {
    kTokens.Set(TokenCount() - NeededTokens());
    kStage.Set(CurrentStage() + 1);
    for (RewardItem& item : _rewards) {
      if (item.slot != CurrentStage() || item.state != RewardState::Locked) continue;
      item.state = OpenStateOf(item.track);
      // A golden prize that is merely Available isn't announced as earned yet; UnlockTrack or Take
      // does that later.
      if (item.state != RewardState::Pending) continue;
      TellPrize(item, PrizeStep::Earned);
      reports::StageOpened(*this, item);
    }
  }
  Save();
}

int CascadingAwardsService::SkipPrice() const {
  const int needed = NeededTokens();
  if (needed == 0) return 0;
  // Only the missing share is charged: with 3 of 4 rosettes and a skip cost of 40, a quarter gives
  // 10, plus one makes 11. The added one keeps the price above zero just before the stage opens.
  const float missing = 1 - static_cast<float>(TokenCount()) / static_cast<float>(needed);
  return static_cast<int>(missing * static_cast<float>(_config.stages[CurrentStage() + 1].skipCost)) + 1;
}

void CascadingAwardsService::SkipStage() {
  // Read before the rosettes are filled up, since both results depend on the present count and
  // stage.
  const int price = SkipPrice(), next = CurrentStage() + 1;
  if (NeededTokens() == 0) return;
  for (RewardItem& item : _rewards) {
    if (item.slot == next) item.skipedCost = price;
  }
  reports::StageSkipped(*this);
  reports::TokensAdded(*this, UpgradeEventType::None, 0, NeededTokens() - TokenCount());
  // Exactly the cost, so OpenStages opens one stage and ends with 0 rosettes. Those the player had
  // already are used up with it.
  kTokens.Set(NeededTokens());
  OpenStages();
  OnChanged.Raise();
}

// --- Prizes ---

bool CascadingAwardsService::HasPending() const {
  return IsOpen() && std::ranges::count(_rewards, RewardState::Pending, &RewardItem::state) > 0;
}

bool CascadingAwardsService::IsTrackBought() const { return kIsTrackBought.Get() > 0; }

game::Rewards CascadingAwardsService::ContentOf(const RewardItem& item) const {
  constexpr SoftRounding kRounding{.least = 50, .to = 10, .isUp = true};
  const game::Rewards& written = _config.stages.at(static_cast<std::size_t>(item.slot)).On(item.track);
  // Worked out anew on each call, so amounts in money can change with the hotel's prices. Without
  // an open hotel they stay as written in the configuration.
  return InOrder(WithoutOwned(_hotel ? InMoney(written, NextPrice(*_hotel), kRounding) : written));
}

// The item must be the entry in the service's own list, not a copy, because Save writes that list.
// It is marked and saved before the handover, so a second call for it does nothing.
void CascadingAwardsService::Claim(RewardItem& item, const game::Rewards& shown, engine::Node* from) {
  if (item.state != RewardState::Pending || !IsOpen()) return;
  item.state = RewardState::Claimed;
  Save();
  const char* place = item.track == Track::Pro ? "cascade_premium" : "cascade_free";
  Hand(shown, {.place = place, .from = from}).Detach();
  TellPrize(item, PrizeStep::Paid);
  reports::Taken(*this, item, shown, false);
  OnChanged.Raise();
  // Counts both tracks, so the event can end early only for a player who has the golden one.
  // Nothing is owed then, and the pause is counted from the end written here.
  const bool isAllTaken =
      std::ranges::count(_rewards, RewardState::Claimed, &RewardItem::state) == std::ssize(_rewards);
  if (!isAllTaken) return;
  Write(kEnd, Now());
  SetState(InCooldown);
}

const std::string& CascadingAwardsService::ProductId() {
  const Product* product = The<Purchases>().FindWith("CascadeTrack", "Pro");
  if (!product) throw std::runtime_error("there is no product for the golden track");
  return product->id;
}

void CascadingAwardsService::UnlockTrack() {
  reports::TrackBought(*this);
  PlaySound(SoundType::perk_get);
  // Pays the golden prizes of stages that were reached; Locked ones stay out. The track isn't
  // marked as bought, since it belongs to the event that is over.
  if (!IsOpen()) return Present(Take(RewardState::Available));
  kIsTrackBought.Set(1);
  for (RewardItem& item : _rewards) {
    // Locked prizes are passed over here and become Pending when their stage opens, as the track
    // now counts as bought.
    if (item.track != Track::Pro || item.state != RewardState::Available) continue;
    item.state = RewardState::Pending;
    TellPrize(item, PrizeStep::Earned);
  }
  Save();
  OnChanged.Raise();
}

/// Hands over all prizes in this state, and gives their sum.
game::Rewards CascadingAwardsService::Take(RewardState state) {
  game::Rewards sum;
  for (RewardItem& item : _rewards) {
    if (item.state != state) continue;
    // Pending prizes were announced as earned when they became so; the others haven't been yet.
    if (state != RewardState::Pending) TellPrize(item, PrizeStep::Earned);
    item.state = RewardState::Claimed;
    const game::Rewards content = ContentOf(item);
    Hand(content, {.place = item.track == Track::Pro ? "cascade_premium" : "cascade_free", .fliesLater = true})
        .Detach();
    TellPrize(item, PrizeStep::Paid);
    reports::Taken(*this, item, content, true);
    AddRange(sum, content);
  }
  Save();
  return sum;
}

void CascadingAwardsService::Present(const game::Rewards& rewards) {
  // Nothing was owed, for instance because the player had taken each prize himself, so no popup
  // opens.
  if (rewards.IsEmpty()) return;
  Ask(GrantedRewards{.rewards = rewards, .titleTextKey = "ui_title_reward_window_cascade"_text});
}

}  // namespace game::grand_opening
