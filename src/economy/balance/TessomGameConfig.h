/*
 * Defines the remote configuration from a single list of keys, so that a key is added or removed
 * in one row. Each user of the list passes a macro that receives type, name and built-in value:
 * here it declares the members, and in the source file it registers the JSON fields and checks the
 * numbers. A default-constructed configuration is therefore the complete built-in one, which
 * serves both as the starting point for reading and as the fallback for refused numbers. Game code
 * doesn't build one itself but asks Remote for the current state.
 */
#pragma once

#include <optional>
#include <string>

#include "core/Installation.h"
#include "economy/balance/DefaultDocuments.h"
#include "engine/data/Fields.h"

namespace game {

/// Type, name and built-in value of every remote key. The built-in values of whole documents are in content/remote/. An
/// empty document changes nothing: what it would replace is in content/config/ and content/hotels/.
// clang-format off
#define STARTUP_REMOTE_KEYS(X) \
  X(int, some_param, 0)                                                                                               \
  X(float, other_param, 2)                                                                                            \
  X(std::string, string_param, "")                                                                                    \
  X(int, areInstantOffersEnabled, 1)                                                                                  \
  X(int, isVipEnabled, 1)                                                                                             \
  X(int, areTimeBoostersEnabled, 0)                                                                                   \
  X(int, autoShowLimitedBooster, 0)                                                                                   \
  X(int, isTransportEnabled, 1)                                                                                       \
  X(int, inactivitySec, 20)                                                                                           \
  X(int, isGoalPointerEnabled, 1)                                                                                     \
  X(int, areGuestsWishesEnabled, 1)                                                                                   \
  X(int, goalIconType, 1)                                                                                             \
  X(int, arePrestigesEnabled, 1)                                                                                      \
  X(std::string, pricesBalance, "")                                                                                   \
  X(std::string, softOfferBalance, DefaultDocument("softOfferBalance"))                                               \
  X(std::string, customBalance, "")                                                                                   \
  X(std::string, inappRewards, DefaultDocument("inappRewards"))                                                       \
  X(std::string, softOfferPrice, DefaultDocument("softOfferPrice"))                                                   \
  X(std::string, softOfferDiscount, DefaultDocument("softOfferDiscount"))                                             \
  X(std::string, softOffersPricesInHard, DefaultDocument("softOffersPricesInHard"))                                   \
  X(int, softOfferPopupEnabled, 1)                                                                                    \
  X(int, SoftOfferUpdateTime, 3600)                                                                                   \
  X(std::string, softOfferTriggerInfo, DefaultDocument("softOfferTriggerInfo"))                                       \
  X(std::string, dailyQuests, DefaultDocument("dailyQuests"))                                                         \
  X(int, areDailyQuestsEnabled, 1)                                                                                    \
  X(int, nextSpecialOfferCooldown, 60)                                                                                \
  X(std::string, specialOffersSequence, DefaultDocument("specialOffersSequence"))                                     \
  X(std::string, specialOffersSettings, DefaultDocument("specialOffersSettings"))                                     \
  X(std::string, CdnEndpoint, Installation().cdnEndpoint)                                                             \
  X(int, showNearestUpgrade, 1)                                                                                       \
  X(std::string, hotelAccumulationLimits, "[5000,15000,30000]")                                                       \
  X(int, hotelIncomeNotificationThreshold, 3000)                                                                      \
  X(int, isHalloweenEnabled, 0)                                                                                       \
  X(int, halloweenActiveTime, 72)                                                                                     \
  X(std::string, dailyQuestsRefreshDayTime, "09:00")                                                                  \
  X(int, specialOffersDebugOn, 0)                                                                                     \
  X(int, UnlockZoneOfferEnabled, 1)                                                                                   \
  X(std::string, resourcesRequirments, DefaultDocument("resourcesRequirments"))                                       \
  X(float, hardUpgradeMigrationPrice, 2)                                                                              \
  X(float, migrationSoftMultiplier, 0.3f)                                                                             \
  X(float, chinaMigrationSoftMultiplier, 1.5f)                                                                        \
  X(std::string, compensationBorders, "5:100")                                                                        \
  X(std::string, pricesBalanceOld, DefaultDocument("pricesBalanceOld"))                                               \
  X(std::string, customBalanceOld, DefaultDocument("customBalanceOld"))                                               \
  X(std::string, BuilderConfig, DefaultDocument("BuilderConfig"))                                                     \
  X(float, TimeToHardLastHalfHourConvertCoef, 0.6f)                                                                   \
  X(float, TimeToHardConvertCoef, 0.4f)                                                                               \
  X(int, IsBuilderOn, 0)                                                                                              \
  X(int, BuilderSkipRwButtonEnabled, 1)                                                                               \
  X(int, BuilderSkipRwButtonTime, 1200)                                                                               \
  X(std::string, Notifications, DefaultDocument("Notifications"))                                                     \
  X(std::string, NotificationShedule, "120,240,720,1560,3120,4440,7200,4320")                                         \
  X(std::string, NotificationsNightTime, "22,9")                                                                      \
  X(std::string, hardPricesBalance, DefaultDocument("hardPricesBalance"))                                             \
  X(std::string, initialCurrenciesAmount, DefaultDocument("initialCurrenciesAmount"))                                 \
  X(std::string, battlePassBalance, DefaultDocument("battlePassBalance"))                                             \
  X(int, battlePassOn, 1)                                                                                             \
  X(int, battlePassNoAdsOn, 0)                                                                                        \
  X(std::string, socialNetworksEnabled, DefaultDocument("socialNetworksEnabled"))                                     \
  X(std::string, playerNickNameSettings, "")                                                                          \
  X(std::string, EventGoalsSettinsBug, "")                                                                            \
  X(std::string, EventGoalsSettinsBat, "")                                                                            \
  X(std::string, EventGoalsSettinsTurkey, "")                                                                         \
  X(std::string, EventGoalsSettinsChristmas, "")                                                                      \
  X(std::string, EventCompetiotionSettinsBug, "")                                                                     \
  X(std::string, EventCompetiotionSettinsBat, "")                                                                     \
  X(std::string, EventCompetiotionSettinsTurkey, "")                                                                  \
  X(std::string, EventCompetiotionSettinsChristmas, "")                                                               \
  X(std::string, SettingScoreBar, "")                                                                                 \
  X(int, EventTokenInInstant, 0)                                                                                      \
  X(int, PoisonInScoreBar, 0)                                                                                         \
  X(int, EventTokenInLvlUp, 0)                                                                                        \
  X(int, EnablePoisonBox, 0)                                                                                          \
  X(int, CountInPoisonBox, 0)                                                                                         \
  X(int, ReastartTimePoisonBox, 0)                                                                                    \
  X(int, UpdateTimePoisonBox, 0)                                                                                      \
  X(std::string, facebookUrl, Installation().facebookUrl)                                                             \
  X(std::string, discordUrl, Installation().discordUrl)                                                               \
  X(std::string, facebookEventUrl, Installation().facebookEventUrl)                                                   \
  X(std::string, discordEventUrl, Installation().discordEventUrl)                                                     \
  X(int, minHardAmountToShowHardButtons, 5)                                                                           \
  X(int, IsLocalNotificationsEnabled, 1)                                                                              \
  X(int, IsPermissionRequestEnable, 0)                                                                                \
  X(int, IsCloudSaveEnabled, 0)                                                                                       \
  X(int, CloudSaveSessionStart, 3)                                                                                    \
  X(int, CloudSaveMinLvl, 45)                                                                                         \
  X(int, isPiggyBankEnabled, 1)                                                                                       \
  X(std::string, piggyBankSettings, DefaultDocument("piggyBankSettings"))                                             \
  X(std::string, featuresOpenConditions, DefaultDocument("featuresOpenConditions"))                                   \
  X(int, IsSupportButtonEnabled, 0)                                                                                   \
  X(std::string, CloudSaveScheme, "https")                                                                            \
  X(std::string, CloudSaveHost, Installation().cloudSaveHost)                                                         \
  X(int, CloudSavePort, 443)                                                                                          \
  X(std::string, CloudSaveServerKey, Installation().cloudSaveServerKey)                                               \
  X(std::string, CloudSaveCollection, "test")                                                                         \
  X(int, hotelInitialPreviewPointsCount, 3)                                                                           \
  X(std::string, CascadingAwardsBalance, "")                                                                          \
  X(int, IsCascadingAwardsEnabled, 0)                                                                                 \
  X(std::string, CascadingAwardsTokenCount, "")                                                                       \
  X(int, CascadingEventTimeInMinutes, 1)                                                                              \
  X(int, CascadingEventRestartTimeInMinutes, 1)                                                                       \
  X(int, CascadingEventProfit, 10)                                                                                    \
  X(int, CascadingAwardLastChanceTime, 1)                                                                             \
  X(int, CascadingAwardMaxPlayerLevel, 999)                                                                           \
  X(int, CascadingEventTestReview, 0)                                                                                 \
  X(std::string, CascadeEndGameCostList, "")                                                                          \
  X(std::string, HundEventEndGameZoneCostList, "")                                                                    \
  X(std::string, HuntEventTokenCount, "")                                                                             \
  X(std::string, playerUpgradesInfo, DefaultDocument("playerUpgradesInfo"))                                           \
  X(std::string, SkinsConfig, DefaultDocument("SkinsConfig"))                                                         \
  X(std::string, exchangeRates, DefaultDocument("exchangeRates"))                                                     \
  X(int, dynamicInstantOffersEnabled, 0)                                                                              \
  X(std::string, DailyBonusesConfig, DefaultDocument("DailyBonusesConfig"))                                           \
  X(int, IsDailyIncomeBoosterActive, 0)                                                                               \
  X(int, IsDailyBankRewardsActive, 0)                                                                                 \
  X(int, UseServerTimeForDailyBonuses, 0)                                                                             \
  X(int, BankBonusTutorialActive, 1)                                                                                  \
  X(std::string, EventBotSettings, "")                                                                                \
  X(int, EnableEventBug, 0)                                                                                           \
  X(int, EnableEventBat, 0)                                                                                           \
  X(int, EnableEventTurkey, 0)                                                                                        \
  X(int, EnableEventChristmas, 0)                                                                                     \
  X(int, EnableEventValentine, 0)                                                                                     \
  X(std::string, StartTimeEventBug, "")                                                                               \
  X(std::string, StartTimeEventBat, "")                                                                               \
  X(std::string, StartTimeEventTurkey, "")                                                                            \
  X(std::string, StartTimeEventChristmas, "")                                                                         \
  X(std::string, StartTimeEventValentine, "")                                                                         \
  X(std::string, FinishTimeEventBug, "")                                                                              \
  X(std::string, FinishTimeEventBat, "")                                                                              \
  X(std::string, FinishTimeEventTurkey, "")                                                                           \
  X(std::string, FinishTimeEventChristmas, "")                                                                        \
  X(std::string, FinishTimeEventValentine, "")                                                                        \
  X(int, InitialPoisonOnStartEvent, 0)                                                                                \
  X(int, PointsForCatchingMob, 0)                                                                                     \
  X(int, RewardsMarathonActive, 0)                                                                                    \
  X(int, RewardsMarathonTimeCheck, 0)                                                                                 \
  X(std::optional<std::string>, RewardsMarathonBalance, std::nullopt)                                                 \
  X(std::string, modularEventShopPrices, DefaultDocument("modularEventShopPrices"))                                   \
  X(std::string, BankLotMarkers, DefaultDocument("BankLotMarkers"))                                                   \
  X(int, IsMultiOfferEnabled, 0)                                                                                      \
  X(std::string, FinishTimeMultiOffer, "")                                                                            \
  X(std::string, MultiOfferSettings, DefaultDocument("MultiOfferSettings"))                                           \
  X(int, blockIntersBeforeFirstRwShow, 0)                                                                             \
  X(int, maxTimeIntersBlockedBeforeRw, 0)                                                                             \
  X(int, endlessOfferFirstConsumableRewardStageNumber, 0)                                                             \
  X(int, endlessOfferFirstRewardsCount, 0)                                                                            \
  X(std::string, endlessOfferSettingsList, "")                                                                        \
  X(std::string, endlessOfferStartTime, "")                                                                           \
  X(std::string, endlessOfferFinishTime, "")                                                                          \
  X(int, endlessOfferIsActive, 0)                                                                                     \
  X(int, endlessOfferDurationInMinutes, 0)                                                                            \
  X(std::string, eventLotteryShop, "")                                                                                \
  X(int, NetworkTimeEnabled, 0)                                                                                       \
  X(std::string, NetworkTimeSettings, DefaultDocument("NetworkTimeSettings"))                                         \
  X(int, IsMailEnabled, 0)                                                                                            \
  X(std::string, MailServerUrl, Installation().mailServerUrl)                                                         \
  X(std::string, MailApiGetList, "/api/quenvale/v1/mails/list")                                                       \
  X(std::string, MailApiClaimed, "/api/quenvale/v1/mails/claimed")                                                    \
  X(int, enableResourcesZoneUnlock, 1)                                                                                \
  X(std::string, zoneResourcePricesSettings, "[1,0.1,0.25,0.4]")                                                      \
  X(int, enableResourcesZoneUnlockTooltip, 1)                                                                         \
  X(float, restaurantDelayBeforeServe, 0)                                                                             \
  X(int, IsNavigationEnabled, 1)                                                                                      \
  X(std::string, LotteryRewardsSettings, "")                                                                          \
  X(int, LotterySpinPrice, 0)                                                                                         \
  X(int, InitialLotteryTicketOnStartEvent, 0)
// clang-format on

/// The remote configuration: remote values laid over the built-in ones. The names are the remote keys. A switch is an
/// int, which its readers test for 1 or for anything but 0.
struct TessomGameConfig {
// Turns a row into a member with its initializer: X(int, inactivitySec, 20) becomes int
// inactivitySec = 20. The name is also the remote key, so odd spellings such as
// resourcesRequirments have to stay as long as the remote document uses them. The preprocessor
// splits a row at commas outside quotes and parentheses. "[5000,15000,30000]" is fine because it
// is quoted, but a type such as a map with two template arguments would need an alias. The
// initializers run for each new object, including the calls of DefaultDocument and Installation.
#define STARTUP_KEY_MEMBER(Type, name, value) Type name = value;
  // Members are declared in the order of the rows, and a name used twice fails to compile. Each
  // row of the list but the last must end in a backslash, and a line comment inside it would
  // swallow the rows that follow, because lines are joined before comments are removed.
  // RewardsMarathonBalance is optional, so its readers can tell a key that was never set from one
  // set to an empty text; the plain string keys don't make that difference.
  STARTUP_REMOTE_KEYS(STARTUP_KEY_MEMBER)
#undef STARTUP_KEY_MEMBER

  static void Describe(engine::Fields<TessomGameConfig>& fields);
};

/// The configuration that the publisher's kit holds now; the built-in values as long as there is none. It can change,
/// so call this at each use.
const TessomGameConfig& Remote();

}  // namespace game
