/*
 * Decides which daily gifts can be claimed, pays them, and remembers the claims. All claims lie in
 * one saved list with a row per offer, and RecordOf is the way to read a row, because it applies
 * the daily reset while reading. StateOf and AdvertsLeft derive their answers from that record,
 * and Claim changes it and stores it. Until Open has run, GetRewards is empty, so nothing is on
 * offer.
 */
#include "features/daily_bonus/DailyBank.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "core/Today.h"
#include "economy/Rewards.h"
#include "economy/BankRewardEvent.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "hotel/GameSession.h"
#include "hotel/money/NextPrice.h"
#include "hotel/Unlocked.h"

namespace game::daily_bonus {

namespace {

/// What the player has claimed today of one daily offer.
struct RewardSaveData {
  std::string RewardID;
  bool FreeClaimed = false;
  int AdsWatched = 0;
  bool RewardedClaimed = false;
  std::int64_t LastUpdateTime = 0;  // time of the day's first claim: ticks since 1970, local
  int DayRewardsCount = 0;
  static void Describe(engine::Fields<RewardSaveData>& fields) {
    using T = RewardSaveData;
    fields.Add<&T::RewardID>("RewardID").Add<&T::FreeClaimed>("FreeClaimed").Add<&T::AdsWatched>("AdsWatched");
    fields.Add<&T::RewardedClaimed>("RewardedClaimed").Add<&T::LastUpdateTime>("LastUpdateTime");
    fields.Add<&T::DayRewardsCount>("DayRewardsCount");
  }
};
struct SavedRewards {
  std::vector<RewardSaveData> Rewards;
  static void Describe(engine::Fields<SavedRewards>& fields) { fields.Add<&SavedRewards::Rewards>("Rewards"); }
};

const Saved<SavedRewards> kSaved{"DAILY_BANK_REWARDS"};
constexpr auto kDay = engine::TimeSpan::FromDays(1);

/// The first reset at or after this time.
engine::Date NextReset(engine::Date since, int resetMinutes) {
  const engine::Date reset = since.Midnight() + engine::TimeSpan::FromMinutes(resetMinutes);
  return since <= reset ? reset : reset + kDay;
}

// Rewrites the whole list but changes only the row with this id, adding it if there is none.
void Keep(const RewardSaveData& record) {
  SavedRewards saved = kSaved.Get();
  FindOrAddRow<&RewardSaveData::RewardID>(saved.Rewards, record.RewardID) = record;
  kSaved.Set(saved);
}

/// The record as of now; it is reset on a new day. If the player claimed something while the device's date was far
/// ahead, that counts as today's claim.
RewardSaveData RecordOf(const DailyBonus& reward) {
  const SavedRewards saved = kSaved.Get();
  const auto* known = FindRow<&RewardSaveData::RewardID>(saved.Rewards, reward.Id);
  RewardSaveData record = known ? *known : RewardSaveData{.RewardID = reward.Id};
  const auto begin = engine::Date::FromUnixTicks(record.LastUpdateTime);
  if (begin > Now(kBonusDay) + kDay) {
    record.LastUpdateTime = Now(kBonusDay).UnixTicks();
    // Stored at once: otherwise each read would set the time to a newer now, and the reset would
    // not come until the clock had nearly caught up.
    Keep(record);
  } else if (NextReset(begin, reward.ResetTime) < Now(kBonusDay)) {
    // A new record passes here too, since its time of 0 means 1970, and so gets today's time.
    // Nothing is saved yet; the next claim does that.
    record = {.RewardID = reward.Id, .LastUpdateTime = Now(kBonusDay).UnixTicks()};
  }
  return record;
}

}  // namespace

engine::Task<> OpenDailyBank(GameSession& hotel) {
  if (Remote().IsDailyBankRewardsActive == 0 || !IsTimeKnown()) co_return;
  co_await Unlocked(hotel, FeatureType::DailyBankRewards);
  The<DailyBankRewardsProvider>().Open();
}

void DailyBankRewardsProvider::Open() {
  if (_isAvailable || !The<DailyBonuses>().Find(DailyBonusType::DailyBankReward)) return;
  // Set before the events below, so that their listeners already find the gifts.
  _isAvailable = true;
  // The empty list marks the unlocking as done, so this event is sent once and not in each run.
  if (!kSaved.IsSet()) {
    kSaved.Set({});
    The<GameEventSystem>().Emit(BankBonusRewardsUnlocked{});
  }
  Initialized.Raise();
}

std::vector<DailyBonus> DailyBankRewardsProvider::GetRewards() const {
  std::vector<DailyBonus> rewards;
  if (!_isAvailable) return rewards;
  std::ranges::copy_if(The<DailyBonuses>().dailyBonuses, std::back_inserter(rewards), [](const DailyBonus& bonus) {
    const bool hasValue = bonus.RewardCurrency != Currency::None && bonus.RewardValue > 0;
    return bonus.BonusRewardType == DailyBonusType::DailyBankReward && hasValue;
  });
  return rewards;
}

bool DailyBankRewardsProvider::FreeRewardAvailable() const {
  return std::ranges::any_of(GetRewards(),
                             [this](const auto& reward) { return StateOf(reward) == BankRewardState::Free; });
}

// Relies on the time alone, which ForgetClaims leaves as it is.
bool DailyBankRewardsProvider::EverAcquired() const {
  return std::ranges::any_of(kSaved.Get().Rewards, [](const auto& record) { return record.LastUpdateTime != 0; });
}

// --- Of one reward ---

BankRewardState DailyBankRewardsProvider::StateOf(const DailyBonus& reward) const {
  if (reward.IsFree && !RecordOf(reward).FreeClaimed) return BankRewardState::Free;
  return AdvertsLeft(reward) > 0 ? BankRewardState::Advert : BankRewardState::Waiting;
}

int DailyBankRewardsProvider::AdvertsLeft(const DailyBonus& reward) const {
  // Never negative, even if the cost was lowered to 2 after the player had watched 3.
  return std::max(reward.RewardCost - RecordOf(reward).AdsWatched, 0);
}

engine::TimeSpan DailyBankRewardsProvider::TimeLeft(const DailyBonus& reward) const {
  return Tomorrow({.turnsAt = reward.ResetTime}) - Now(kBonusDay);
}

Price DailyBankRewardsProvider::ValueOf(const DailyBonus& reward) {
  // Other currencies are paid as configured; dollars depend on the next price in the open hotel.
  if (reward.RewardCurrency != Currency::Dollar) return {reward.RewardCurrency, reward.RewardValue};
  return InMoney(reward.RewardValue, NextPrice(The<GameSession>()), {.least = 100, .to = 100, .isUp = true});
}

void DailyBankRewardsProvider::Claim(const DailyBonus& reward, bool wasWatched, engine::Ref<engine::Node> from) {
  RewardSaveData record = RecordOf(reward);
  const BankRewardState state = StateOf(reward);
  // Stops a claim that doesn't fit the present state, such as a second press on the free button.
  if (state != (wasWatched ? BankRewardState::Advert : BankRewardState::Free)) return;
  (wasWatched ? record.RewardedClaimed : record.FreeClaimed) = true;
  record.AdsWatched += wasWatched;
  ++record.DayRewardsCount;
  // Stored before paying, so an interruption can't lead to a second payment. The sum below also
  // reads the stored records and has to include this claim.
  Keep(record);

  const Price value = ValueOf(reward);
  const float before = The<Wallet>().GetValue(value.currency);
  The<Wallet>().Accrue(value, {.place = "bank_reward", .from = std::move(from)});
  int number = 0;
  for (const DailyBonus& each : GetRewards()) number += RecordOf(each).DayRewardsCount;
  The<GameEventSystem>().Emit(BankRewardAcquiredEvent{static_cast<int>(value.value), static_cast<int>(before), number,
                                                      wasWatched ? "Reward" : "Free",
                                                      std::string(engine::ToName(value.currency))});
}

void DailyBankRewardsProvider::ForgetClaims() {
  // Saving a list here before the unlocking would make Open skip its event.
  if (!kSaved.IsSet()) return;
  SavedRewards saved = kSaved.Get();
  for (RewardSaveData& record : saved.Rewards) {
    record.FreeClaimed = record.RewardedClaimed = false;
    record.AdsWatched = 0;
  }
  kSaved.Set(saved);
}

}  // namespace game::daily_bonus
