#include "economy/balance/IngameOfferData.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "engine/data/Records.h"

namespace game {

void IngameOfferData::TimeOfferInfo::Describe(engine::Fields<TimeOfferInfo>& fields) {
  fields.Add<&TimeOfferInfo::offerType>("offerType")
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

void IngameOfferData::IngameOfferInfo::Describe(engine::Fields<IngameOfferInfo>& fields) {
  fields.Add<&IngameOfferInfo::moneyRwOfferCooldown>("moneyRwOfferCooldown")
      .Add<&IngameOfferInfo::moneyRwOfferForceShowCooldown>("moneyRwOfferForceShowCooldown")
      .Add<&IngameOfferInfo::vipComeDelay>("vipComeDelay")
      .Add<&IngameOfferInfo::vipStayDuration>("vipStayDuration")
      .Add<&IngameOfferInfo::tipsThrowRate>("tipsThrowRate")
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

void IngameOfferData::FillRewards(const std::string& document) {
  Attempt("Exception, problem filling offers: ", [&] {
    std::vector<RewardByLevel> rewards;
    for (const auto& [level, amount] : engine::ParseJson<engine::OrderedMap<int, int>>(document)) {
      limits::kHotelLevel.Check(level);
      rewards.push_back({level, {Currency::Dollar, static_cast<float>(limits::kReward.Check(amount))}});
    }
    if (!rewards.empty()) offerRewardByLevel = std::move(rewards);
  });
}

const IngameOfferData::TransportInfo* IngameOfferData::FindTransport(TransportType type) const {
  const auto found = std::ranges::find(transportInfos, type, &TransportInfo::offerType);
  return found == transportInfos.end() ? nullptr : &*found;
}

IngameOfferData::IngameOfferInfo* IngameOfferData::FindHotel(HotelId hotel) {
  const auto found = std::ranges::find(ingameOfferInfoByHotel, hotel, &IngameOfferInfo::id);
  return found == ingameOfferInfoByHotel.end() ? nullptr : &*found;
}

}  // namespace game
