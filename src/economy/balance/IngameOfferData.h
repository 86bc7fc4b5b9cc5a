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
  /// A money gift: how it looks from an amount on.
  struct MoneyOfferIconByPrice {
    float reward = 0;   // what it pays at least, before it is scaled
    std::string model;  // "paper" in it is the colour of the hotel's bills
    engine::SpriteRef icon;
    LocalizationKeys text;
    static void Describe(engine::Fields<MoneyOfferIconByPrice>& fields);
  };
  /// A booster that is offered for a while, and then runs for a while.
  struct TimeOfferInfo {
    TimeLimitedOfferType offerType = TimeLimitedOfferType::None;
    LocalizationKeys boosterText;       // its name
    LocalizationKeys boosterOfferText;  // what it does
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
  /// A vehicle comes to a hotel with an object that is bought there.
  struct TransportUnlockInfo {
    HotelId hotel = HotelId::None;
    TransportType offerType = TransportType::None;
    std::string unlockedItemName;
    static void Describe(engine::Fields<TransportUnlockInfo>& fields);
  };
  struct IngameOfferInfo {
    HotelId id = HotelId::None;
    std::vector<MoneyOfferIconByPrice> moneyIconByMoneyOfferAmount;  // the smallest first
    float moneyRwOfferCooldown = 0;                                  // seconds from one money gift to the next
    float moneyRwOfferForceShowCooldown = 0;  // seconds after which it comes whatever the player is doing
    float upgradesBuyDelay = 0;               // seconds without a purchase before it comes
    float minDistanceBetweenSpots = 3;        // metres by which another place must be nearer before it moves there
    std::vector<RwOfferScalerInfo> moneyRwScalers;
    float vipComeDelay = 240;         // seconds from one special guest to the next
    float vipStayDuration = 60;       // seconds that he waits for the player
    float tipsThrowRate = 1;          // seconds from one of his bills to the next
    Price vipTips;                    // one bill
    std::string boostersFrom;         // what has to be bought before the first booster
    float sessionStartDelay = 30;     // seconds before the first booster
    float betweenBoostersDelay = 60;  // seconds from the end of one to the next
    std::vector<TimeLimitedOfferType> offersSequence;
    std::vector<TimeOfferInfo> timeOfferInfo;
    float transportOfferCooldown = 20;  // seconds
    float transportUseDuration = 60;    // seconds
    static void Describe(engine::Fields<IngameOfferInfo>& fields);

    /// How so much money looks.
    const MoneyOfferIconByPrice& GetMoneyOfferByMoneyAmount(float amount) const;
    const TimeOfferInfo* FindTimeOffer(TimeLimitedOfferType type) const;
    /// The one after `last`, or any when there was none. The list must not be empty.
    TimeLimitedOfferType GetNextOfferType(TimeLimitedOfferType last) const;
  };

  IngameOfferInfo everyHotel;  // what the record of each hotel starts from
  std::vector<IngameOfferInfo> ingameOfferInfoByHotel;
  std::vector<RewardByLevel> offerRewardByLevel;
  float instantOfferGlobalScaler = 1;
  std::vector<TransportInfo> transportInfos;
  std::vector<TransportUnlockInfo> transportUnlock;

  static void Describe(engine::Fields<IngameOfferData>& fields);
  void Check(engine::ReadLog& log) const;

  /// The money of the instant offer by hotel level. All of it or nothing: a mix of two curves would be none.
  void FillRewards(const std::string& document);
  /// By how much the money gift is larger than what it is measured by. The level counts from 0 in each prestige.
  float GetHotelScaler(HotelId hotel, int prestige, int level) const;
  /// The settings of a hotel; none when it has none.
  IngameOfferInfo* FindHotel(HotelId hotel);
  const IngameOfferInfo* FindHotel(HotelId hotel) const { return const_cast<IngameOfferData*>(this)->FindHotel(hotel); }
  /// None for a vehicle that doesn't exist yet.
  const TransportInfo* FindTransport(TransportType type) const;
};

}  // namespace game
