/*
 * Binds the settings of the offers inside a hotel to their JSON names, checks that they fit
 * together and answers lookups on them. `Check` reports what would break the lookups: the search
 * for a gift's look needs a sorted list that begins at 0, and the booster sequence must name
 * listed boosters. `FillRewards` replaces one table from a remote document, while `GetHotelScaler`
 * consults the remote configuration on each call. The lookups return pointers or references into
 * the vectors, so don't keep them across a change of those lists.
 */
#include "economy/balance/IngameOfferData.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/Random.h"
#include "engine/data/Records.h"

namespace game {

void IngameOfferData::MoneyOfferIconByPrice::Describe(engine::Fields<MoneyOfferIconByPrice>& fields) {
  using T = MoneyOfferIconByPrice;
  fields.Add<&T::reward>("reward").Add<&T::icon>("icon").Add<&T::text>("text");
  // The one field here that is marked as required; its value is tied to "models" as a key.
  fields.Add<&T::model>("model").KeyIn("models").Required();
}

void IngameOfferData::TimeOfferInfo::Describe(engine::Fields<TimeOfferInfo>& fields) {
  fields.Add<&TimeOfferInfo::offerType>("offerType")
      .Add<&TimeOfferInfo::boosterText>("boosterText")
      .Add<&TimeOfferInfo::boosterOfferText>("boosterOfferText")
      .Add<&TimeOfferInfo::icon>("icon")
      .Add<&TimeOfferInfo::showOfferDuration>("showOfferDuration")
      .Add<&TimeOfferInfo::activeDuration>("activeDuration")
      .Add<&TimeOfferInfo::scaler>("scaler");
}

void IngameOfferData::TransportInfo::Describe(engine::Fields<TransportInfo>& fields) {
  fields.Add<&TransportInfo::offerType>("offerType")
      .Add<&TransportInfo::ingameTransport>("ingameTransport")
      .Add<&TransportInfo::icon>("icon")
      .Add<&TransportInfo::speedIncreaseValue>("speedIncreaseValue");
}

void IngameOfferData::TransportUnlockInfo::Describe(engine::Fields<TransportUnlockInfo>& fields) {
  fields.Add<&TransportUnlockInfo::hotel>("hotel")
      .Add<&TransportUnlockInfo::offerType>("offerType")
      .Add<&TransportUnlockInfo::unlockedItemName>("unlockedItemName");
}

// `id` and `vipTips` are not bound, so reading this block leaves them as they were.
void IngameOfferData::IngameOfferInfo::Describe(engine::Fields<IngameOfferInfo>& fields) {
  fields.Add<&IngameOfferInfo::moneyIconByMoneyOfferAmount>("moneyIconByMoneyOfferAmount")
      .Add<&IngameOfferInfo::moneyRwOfferCooldown>("moneyRwOfferCooldown")
      .Add<&IngameOfferInfo::moneyRwOfferForceShowCooldown>("moneyRwOfferForceShowCooldown")
      .Add<&IngameOfferInfo::moneyRwScalers>("moneyRwScalers")
      .Add<&IngameOfferInfo::upgradesBuyDelay>("upgradesBuyDelay")
      .Add<&IngameOfferInfo::minDistanceBetweenSpots>("minDistanceBetweenSpots")
      .Add<&IngameOfferInfo::vipComeDelay>("vipComeDelay")
      .Add<&IngameOfferInfo::vipStayDuration>("vipStayDuration")
      .Add<&IngameOfferInfo::tipsThrowRate>("tipsThrowRate")
      .Add<&IngameOfferInfo::boostersFrom>("boostersFrom")
      .Add<&IngameOfferInfo::sessionStartDelay>("sessionStartDelay")
      .Add<&IngameOfferInfo::betweenBoostersDelay>("betweenBoostersDelay")
      .Add<&IngameOfferInfo::offersSequence>("offersSequence")
      .Add<&IngameOfferInfo::timeOfferInfo>("timeOfferInfo")
      .Add<&IngameOfferInfo::transportOfferCooldown>("transportOfferCooldown")
      .Add<&IngameOfferInfo::transportUseDuration>("transportUseDuration");
}

void IngameOfferData::Describe(engine::Fields<IngameOfferData>& fields) {
  fields.Add<&IngameOfferData::everyHotel>("everyHotel")
      .Add<&IngameOfferData::instantOfferGlobalScaler>("instantOfferGlobalScaler")
      .Add<&IngameOfferData::transportInfos>("transportInfos")
      .Add<&IngameOfferData::transportUnlock>("transportUnlock");
}

void IngameOfferData::Check(engine::ReadLog& log) const {
  const auto& gifts = everyHotel.moneyIconByMoneyOfferAmount;
  // `empty` comes first because `front` on an empty vector is undefined. With gifts from 10 and
  // 100, an amount of 5 would have no entry to fall back on.
  if (gifts.empty() || gifts.front().reward > 0) log.Error("the first money gift must begin at 0");
  // `GetMoneyOfferByMoneyAmount` does a binary search, which gives wrong answers on an unsorted
  // list.
  if (!std::ranges::is_sorted(gifts, {}, &MoneyOfferIconByPrice::reward)) log.Error("sort money gifts by their reward");
  for (const TimeLimitedOfferType type : everyHotel.offersSequence) {
    // `FindTimeOffer` would return null when the turn of this booster comes.
    if (!everyHotel.FindTimeOffer(type)) log.Error("offersSequence names a booster that isn't there");
  }
}

auto IngameOfferData::IngameOfferInfo::GetMoneyOfferByMoneyAmount(float amount) const -> const MoneyOfferIconByPrice& {
  // Finds the first gift whose threshold is strictly above the amount; the one before it applies.
  // With thresholds 0, 100 and 500, an amount of 100 stops at 500 and yields the gift from 100.
  // The amount must not be negative.
  const auto above = std::ranges::upper_bound(moneyIconByMoneyOfferAmount, amount, {}, &MoneyOfferIconByPrice::reward);
  return *std::prev(above);  // always exists: the first gift begins at 0
}

auto IngameOfferData::IngameOfferInfo::FindTimeOffer(TimeLimitedOfferType type) const -> const TimeOfferInfo* {
  const auto found = std::ranges::find(timeOfferInfo, type, &TimeOfferInfo::offerType);
  return found == timeOfferInfo.end() ? nullptr : &*found;
}

TimeLimitedOfferType IngameOfferData::IngameOfferInfo::GetNextOfferType(TimeLimitedOfferType last) const {
  const auto count = static_cast<int>(offersSequence.size());
  if (last == TimeLimitedOfferType::None) return offersSequence[engine::App::Get().random.Range(0, count)];
  // The search stops at the first match, so a type should stand in the sequence once. The
  // remainder wraps the end round to the start: in a list of two, index 1 leads to (1 + 1) % 2 =
  // 0. A type that is not in the list restarts the sequence.
  const auto found = std::ranges::find(offersSequence, last);
  return found == offersSequence.end() ? offersSequence.front()
                                       : offersSequence[(found - offersSequence.begin() + 1) % count];
}

float IngameOfferData::GetHotelScaler(HotelId hotel, int prestige, int level) const {
  // Any value of the remote switch but 1 skips the hotel's own scalers, just as a hotel without
  // settings does.
  const IngameOfferInfo* info = Remote().dynamicInstantOffersEnabled == 1 ? FindHotel(hotel) : nullptr;
  if (!info || prestige >= std::ssize(info->moneyRwScalers)) return instantOfferGlobalScaler;
  // One row per prestige, one value per level. With the row {2, 3}, level 1 gives 3, and level 2
  // falls back to the global scaler.
  const std::vector<float>& scalers = info->moneyRwScalers[prestige].scalers;
  return level < std::ssize(scalers) ? scalers[level] : instantOfferGlobalScaler;
}

void IngameOfferData::FillRewards(const std::string& document) {
  Attempt("Exception, problem filling offers: ", [&] {
    std::vector<RewardByLevel> rewards;
    // The keys are levels and the values dollars. A failed check throws before the member is
    // touched, because the rows gather in a local list first. The cast to float is exact, as whole
    // numbers up to the limit of 1e7 fit.
    for (const auto& [level, amount] : engine::ParseJson<engine::OrderedMap<int, int>>(document)) {
      limits::kHotelLevel.Check(level);
      rewards.push_back({level, {Currency::Dollar, static_cast<float>(limits::kReward.Check(amount))}});
    }
    // A valid but empty document keeps the current rewards.
    if (!rewards.empty()) offerRewardByLevel = std::move(rewards);
  });
}

const IngameOfferData::TransportInfo* IngameOfferData::FindTransport(TransportType type) const {
  const auto found = std::ranges::find(transportInfos, type, &TransportInfo::offerType);
  return found == transportInfos.end() ? nullptr : &*found;
}

// The const overload calls this one through a `const_cast`, so this body must not modify anything.
IngameOfferData::IngameOfferInfo* IngameOfferData::FindHotel(HotelId hotel) {
  const auto found = std::ranges::find(ingameOfferInfoByHotel, hotel, &IngameOfferInfo::id);
  return found == ingameOfferInfoByHotel.end() ? nullptr : &*found;
}

}  // namespace game
