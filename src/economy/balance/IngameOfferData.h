#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "engine/base/Enum.h"

namespace game {

#define PASSES_TIMED_OFFERS(X) X(None, 0) X(WorkersBoost, 1) X(IncomeBoost, 2)
ENGINE_ENUM(TimeLimitedOfferType, PASSES_TIMED_OFFERS)

/// The offers that appear inside a hotel, from content/config/IngameOfferData.json. So far their balance; their looks
/// come with the offers.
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
    float activeDuration = 0;  // seconds
    float scaler = 0;
    static void Describe(engine::Fields<TimeOfferInfo>& fields);
  };
  struct IngameOfferInfo {
    HotelId id = HotelId::None;
    float moneyRwOfferCooldown = 0;           // seconds
    float moneyRwOfferForceShowCooldown = 0;  // seconds
    std::vector<RwOfferScalerInfo> moneyRwScalers;
    Price vipTips;
    std::vector<TimeOfferInfo> timeOfferInfo;
    static void Describe(engine::Fields<IngameOfferInfo>& fields);
  };

  IngameOfferInfo everyHotel;  // what the record of each hotel starts from
  std::vector<IngameOfferInfo> ingameOfferInfoByHotel;
  std::vector<RewardByLevel> offerRewardByLevel;
  float instantOfferGlobalScaler = 1;

  static void Describe(engine::Fields<IngameOfferData>& fields);

  /// The money of the instant offer by hotel level. All of it or nothing: a mix of two curves would be none.
  void FillRewards(const std::string& document);
  /// The settings of a hotel; none when it has none.
  IngameOfferInfo* FindHotel(HotelId hotel);
  const IngameOfferInfo* FindHotel(HotelId hotel) const { return const_cast<IngameOfferData*>(this)->FindHotel(hotel); }
};

}  // namespace game
