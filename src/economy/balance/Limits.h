#pragma once

#include <string_view>

namespace game {

/// What a value may be that a server sends. One outside is refused, and the authored one stays.
struct Limits {
  double least, most;

  double Check(double value) const;
};

/// All limits of the remote values.
namespace limits {

inline constexpr Limits kPrice = {1, 1e7};         // of anything, in any currency
inline constexpr Limits kExchange = {0.001, 1e6};  // of one thing, in gems
inline constexpr Limits kReward = {1, 1e7};        // paid to the player for a level, a prestige, a wish
inline constexpr Limits kPay = {1, 1e6};           // by one guest: rents, tips, services
inline constexpr Limits kIncome = {0, 1000};       // a second, while nobody is there
inline constexpr Limits kAmount = {1, 1000};       // of goods, tokens, stars for one thing
inline constexpr Limits kExtra = {0, 1000};        // the same where there may be none
inline constexpr Limits kStock = {0, 1e7};         // money that a new player has
inline constexpr Limits kBill = {1, 1e5};          // worth of one bill
inline constexpr Limits kFactor = {0.1, 100};      // of prices and incomes
inline constexpr Limits kChance = {0, 1};
inline constexpr Limits kDiscount = {0, 0.9};  // a part of the price
inline constexpr Limits kOfferMinutes = {1, 43200};
inline constexpr Limits kPause = {1, 86400};  // seconds
inline constexpr Limits kSupply = {0, 1e5};   // water or electricity for one room
inline constexpr Limits kPrestige = {0, 2};
inline constexpr Limits kScaledPrestige = {2, 3};  // as the table of factors counts them
inline constexpr Limits kLevel = {1, 10};          // of an object
inline constexpr Limits kHotelLevel = {1, 1000};   // over all prestiges
inline constexpr Limits kStars = {1, 1e5};         // in all, for a hotel level
inline constexpr Limits kSupplyOfStation = {0, 1e5};
inline constexpr Limits kBuildMinutes = {0, 10080};  // of a station: a week
inline constexpr Limits kTokens = {0, 1e5};          // for a level of the character
inline constexpr Limits kStat = {0, 100};            // added to one of the character, in percent
inline constexpr Limits kAbility = {0, 1000};        // the same by an ability, or items in hands
inline constexpr Limits kNumber = {0, 1e6};          // all that is said nowhere else

/// Of the remote values that are one number each; `kNumber` for those that aren't here.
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
    {"hotelInitialPreviewPointsCount", {-1e9, 100}},  // below 0 there are none, too
    {"CascadingEventTimeInMinutes", {1, 43200}},
    {"CascadingEventRestartTimeInMinutes", {1, 43200}},
    {"CascadingAwardLastChanceTime", {1, 43200}},
    {"CascadingEventProfit", {0, 1000}},
    {"restaurantDelayBeforeServe", {0, 60}},
    {"CloudSavePort", {1, 65535}},
};

}  // namespace limits

}  // namespace game
