#pragma once

#include <string_view>

namespace game {

/// The range allowed for a value from the server. A value outside it is refused, and the authored one stays.
struct Limits {
  double least, most;

  double Check(double value) const;
};

/// The limits of most remote values.
namespace limits {

inline constexpr Limits kPrice = {1, 1e7};         // of anything, in any currency
inline constexpr Limits kExchange = {0.001, 1e6};  // an exchange rate, such as the gems for one token
inline constexpr Limits kReward = {1, 1e7};        // paid to the player for a level, a prestige, a wish
inline constexpr Limits kPay = {1, 1e6};           // paid by one guest: rents, tips, services
inline constexpr Limits kIncome = {0, 1000};       // earned per second while the player is away
inline constexpr Limits kAmount = {1, 1000};       // of goods, tokens, stars for one thing
inline constexpr Limits kExtra = {0, 1000};        // like `kAmount`, but 0 is allowed
inline constexpr Limits kStock = {0, 1e7};         // money that a new player has, and prices that may be 0
inline constexpr Limits kBill = {1, 1e5};          // value of one bill
inline constexpr Limits kFactor = {0.1, 100};      // of prices and incomes
inline constexpr Limits kChance = {0, 1};
inline constexpr Limits kDiscount = {0, 0.9};  // as a fraction of the price
inline constexpr Limits kOfferMinutes = {1, 43200};
inline constexpr Limits kPause = {1, 86400};  // seconds
inline constexpr Limits kSupply = {0, 1e5};   // water or electricity for one room
inline constexpr Limits kPrestige = {0, 2};
inline constexpr Limits kScaledPrestige = {2, 3};  // prestiges 1 and 2, which their remote table calls 2 and 3
inline constexpr Limits kLevel = {1, 10};          // of an object
inline constexpr Limits kHotelLevel = {1, 1000};   // of a hotel or of the character
inline constexpr Limits kStars = {1, 1e5};         // the total needed to reach a hotel level
inline constexpr Limits kSupplyOfStation = {0, 1e5};
inline constexpr Limits kBuildMinutes = {0, 10080};  // to build a station: a week at most
inline constexpr Limits kTokens = {0, 1e5};          // tokens or gems, such as the price of a level of the character
inline constexpr Limits kStat = {0, 100};            // added to one of the character's stats, in percent
inline constexpr Limits kAbility = {0, 1000};        // added by an ability or skin: percent, or items carried at once
inline constexpr Limits kNumber = {0, 1e6};          // everything without limits of its own

/// Limits of the remote values that are single numbers; those not listed here use `kNumber`.
struct OfNumber {
  std::string_view name;
  Limits limits;
};
inline constexpr OfNumber kOfNumbers[] = {
    {"inactivitySec", {1, 3600}},
    {"SoftOfferUpdateTime", {60, 604800}},
    {"nextSpecialOfferCooldown", {0, 43200}},
    {"halloweenActiveTime", {1, 2160}},
    {"hotelIncomeNotificationThreshold", {0, 1e7}},
    {"hardUpgradeMigrationPrice", {0, 100}},
    {"migrationSoftMultiplier", {0, 10}},
    {"chinaMigrationSoftMultiplier", {0, 10}},
    {"TimeToHardLastHalfHourConvertCoef", {0.01, 10}},
    {"TimeToHardConvertCoef", {0.01, 10}},
    {"BuilderSkipRwButtonTime", {1, 86400}},
    {"hotelInitialPreviewPointsCount", {-1e9, 100}},  // negative means none, like 0
    {"CascadingEventTimeInMinutes", {1, 43200}},
    {"CascadingEventRestartTimeInMinutes", {1, 43200}},
    {"CascadingAwardLastChanceTime", {1, 43200}},
    {"CascadingEventProfit", {0, 1000}},
    {"restaurantDelayBeforeServe", {0, 60}},
    {"CloudSavePort", {1, 65535}},
};

}  // namespace limits

}  // namespace game
