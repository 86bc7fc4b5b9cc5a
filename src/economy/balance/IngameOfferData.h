#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/TransportType.h"
#include "engine/assets/Assets.h"
#include "engine/base/Enum.h"
#include "ui/LocalizationKeys.h"

namespace game {

#define PASSES_TIMED_OFFERS(X) X(None, 0) X(WorkersBoost, 1) X(IncomeBoost, 2)
ENGINE_ENUM(TimeLimitedOfferType, PASSES_TIMED_OFFERS)

/// The offers that appear inside a hotel, from content/config/IngameOfferData.json.
struct IngameOfferData {
  struct RewardByLevel {
    int level = 0;
    Price reward;
  };
  struct RwOfferScalerInfo {
    std::vector<float> scalers;
    static void Describe(engine::Fields<RwOfferScalerInfo>& fields) {
      fields.Add<&RwOfferScalerInfo::scalers>("scalers");
    }
  };
  /// How a money gift looks from a certain amount up.
  struct MoneyOfferIconByPrice {
    float reward = 0;   // the lowest amount that looks like this, before `GetHotelScaler` is applied
    std::string model;  // its part named "paper" takes the colour of the hotel's bills
    engine::SpriteRef icon;
    LocalizationKeys text;
    static void Describe(engine::Fields<MoneyOfferIconByPrice>& fields);
  };
  /// A booster that is offered for a while, and then runs for a while.
  struct TimeOfferInfo {
    TimeLimitedOfferType offerType = TimeLimitedOfferType::None;
    LocalizationKeys boosterText;       // its name
    LocalizationKeys boosterOfferText;  // describes its effect
    engine::SpriteRef icon;
    float showOfferDuration = 60;  // seconds
    float activeDuration = 0;      // seconds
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
  /// Buying this object in the hotel unlocks the vehicle.
  struct TransportUnlockInfo {
    HotelId hotel = HotelId::None;
    TransportType offerType = TransportType::None;
    std::string unlockedItemName;
    static void Describe(engine::Fields<TransportUnlockInfo>& fields);
  };
  struct IngameOfferInfo {
    HotelId id = HotelId::None;
    std::vector<MoneyOfferIconByPrice> moneyIconByMoneyOfferAmount;  // the smallest first
    float moneyRwOfferCooldown = 0;                                  // the fewest seconds between two money gifts
    float moneyRwOfferForceShowCooldown = 0;  // seconds after which the gift comes even if the player keeps buying
    float upgradesBuyDelay = 0;               // seconds without a purchase before the gift comes
    float minDistanceBetweenSpots = 3;        // metres; the gift only moves to a place that is nearer by more than this
    std::vector<RwOfferScalerInfo> moneyRwScalers;
    float vipComeDelay = 240;         // seconds from one special guest to the next
    float vipStayDuration = 60;       // seconds that a special guest waits for the player
    float tipsThrowRate = 1;          // seconds between the bills that a special guest throws
    Price vipTips;                    // the value of one bill
    std::string boostersFrom;         // id of the object that must be bought before the first booster
    float sessionStartDelay = 30;     // seconds before the first booster
    float betweenBoostersDelay = 60;  // seconds from the end of one booster to the next
    std::vector<TimeLimitedOfferType> offersSequence;
    std::vector<TimeOfferInfo> timeOfferInfo;
    float transportOfferCooldown = 20;  // seconds
    float transportUseDuration = 60;    // seconds
    static void Describe(engine::Fields<IngameOfferInfo>& fields);

    /// The look of a gift that is worth this amount before `GetHotelScaler` is applied.
    const MoneyOfferIconByPrice& GetMoneyOfferByMoneyAmount(float amount) const;
    const TimeOfferInfo* FindTimeOffer(TimeLimitedOfferType type) const;
    /// The offer after `last` in `offersSequence`, or a random one when there was none. The list must not be empty.
    TimeLimitedOfferType GetNextOfferType(TimeLimitedOfferType last) const;
  };

  IngameOfferInfo everyHotel;  // defaults: the settings of each hotel start as a copy
  std::vector<IngameOfferInfo> ingameOfferInfoByHotel;
  std::vector<RewardByLevel> offerRewardByLevel;
  float instantOfferGlobalScaler = 1;
  std::vector<TransportInfo> transportInfos;
  std::vector<TransportUnlockInfo> transportUnlock;

  static void Describe(engine::Fields<IngameOfferData>& fields);
  void Check(engine::ReadLog& log) const;

  /// Reads the amounts of the money gift by hotel level, which nothing uses at present. Replaces all or none of them: a
  /// mix of two curves makes no sense.
  void FillRewards(const std::string& document);
  /// The money gift is this many times the price of the dearest thing for sale except wings. The level counts from 0 in
  /// each prestige.
  float GetHotelScaler(HotelId hotel, int prestige, int level) const;
  /// Null for a hotel without settings.
  IngameOfferInfo* FindHotel(HotelId hotel);
  const IngameOfferInfo* FindHotel(HotelId hotel) const { return const_cast<IngameOfferData*>(this)->FindHotel(hotel); }
  /// Null for a vehicle that the configuration doesn't list.
  const TransportInfo* FindTransport(TransportType type) const;
};

}  // namespace game
