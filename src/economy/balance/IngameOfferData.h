#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/TransportType.h"
#include "engine/assets/Assets.h"
#include "engine/base/Enum.h"

namespace game {

#define PASSES_TIMED_OFFERS(X) X(None, 0) X(WorkersBoost, 1) X(IncomeBoost, 2)
ENGINE_ENUM(TimeLimitedOfferType, PASSES_TIMED_OFFERS)

/// The offers that appear inside a hotel, from content/config/IngameOfferData.json. So far their balance, and the
/// vehicles; other looks come with the offers.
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
  /// A vehicle, and how it is ridden.
  struct TransportInfo {
    TransportType offerType = TransportType::None;
    engine::PrefabRef ingameTransport;
    engine::SpriteRef icon;
    float speedIncreaseValue = 0;  // percent
    static void Describe(engine::Fields<TransportInfo>& fields);
  };
  /// A vehicle comes to a hotel with an object that is bought there.
  struct TransportUnlockInfo {
    HotelId hotel = HotelId::None;
    TransportType offerType = TransportType::None;
    std::string unlockedItemName;
    static void Describe(engine::Fields<TransportUnlockInfo>& fields);
  };
  struct IngameOfferInfo {
    HotelId id = HotelId::None;
    float moneyRwOfferCooldown = 0;           // seconds
    float moneyRwOfferForceShowCooldown = 0;  // seconds
    std::vector<RwOfferScalerInfo> moneyRwScalers;
    float vipComeDelay = 240;    // seconds from one special guest to the next
    float vipStayDuration = 60;  // seconds that he waits for the player
    float tipsThrowRate = 1;     // seconds from one of his bills to the next
    Price vipTips;               // one bill
    std::vector<TimeOfferInfo> timeOfferInfo;
    float transportOfferCooldown = 20;  // seconds
    float transportUseDuration = 60;    // seconds
    static void Describe(engine::Fields<IngameOfferInfo>& fields);
  };

  IngameOfferInfo everyHotel;  // what the record of each hotel starts from
  std::vector<IngameOfferInfo> ingameOfferInfoByHotel;
  std::vector<RewardByLevel> offerRewardByLevel;
  float instantOfferGlobalScaler = 1;
  std::vector<TransportInfo> transportInfos;
  std::vector<TransportUnlockInfo> transportUnlock;

  static void Describe(engine::Fields<IngameOfferData>& fields);

  /// The money of the instant offer by hotel level. All of it or nothing: a mix of two curves would be none.
  void FillRewards(const std::string& document);
  /// The settings of a hotel; none when it has none.
  IngameOfferInfo* FindHotel(HotelId hotel);
  const IngameOfferInfo* FindHotel(HotelId hotel) const { return const_cast<IngameOfferData*>(this)->FindHotel(hotel); }
  /// None for a vehicle that doesn't exist yet.
  const TransportInfo* FindTransport(TransportType type) const;
};

}  // namespace game
