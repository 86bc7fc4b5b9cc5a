#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"

namespace game {
class HotelsData;
struct TessomGameConfig;

#define PASSES_TIMED_OFFERS(X) X(None, 0) X(WorkersBoost, 1) X(IncomeBoost, 2)
ENGINE_ENUM(TimeLimitedOfferType, PASSES_TIMED_OFFERS)

/// The offers that appear inside a hotel. So far what the balance of the hotels sets; their looks come with the offers.
struct IngameOfferData {
  struct RewardByLevel {
    int level = 0;
    Price reward;
  };
  struct RwOfferScalerInfo {
    std::vector<float> scalers;
  };
  struct TimeOfferInfo {
    TimeLimitedOfferType offerType = TimeLimitedOfferType::None;
    float activeDuration = 0;
    float scaler = 0;
  };
  struct IngameOfferInfo {
    HotelId id = HotelId::None;
    float moneyRwOfferCooldown = 0;           // seconds
    float moneyRwOfferForceShowCooldown = 0;  // seconds
    std::vector<RwOfferScalerInfo> moneyRwScalers;
    Price vipTips;
    std::vector<TimeOfferInfo> timeOfferInfo;
  };

  std::vector<RewardByLevel> offerRewardByLevel;
  std::vector<IngameOfferInfo> ingameOfferInfoByHotel;
  float instantOfferGlobalScaler = 1;

  /// Takes the rewards by hotel level and the tips of special guests; the tips by name of the hotel.
  void FillRemoteBalance(const engine::OrderedMap<std::string, int>& vipTips, const HotelsData& hotelsData,
                         const TessomGameConfig& config);
  /// The settings of a hotel; none when it has none.
  const IngameOfferInfo* FindHotel(HotelId hotel) const;
};

}  // namespace game
