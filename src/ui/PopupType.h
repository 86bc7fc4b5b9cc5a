#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The names appear in content. 39 and 46 are not used. A new popup needs no line here.
// clang-format off
#define UI_POPUP_TYPES(X)                                                                                              \
  X(None, 0) X(CleanerPopup, 1) X(ConsiergePopup, 2) X(CustomizeHotelPopup, 3) X(CustomizeRoomPopup, 4)                \
  X(UpgradeoomPopup, 5) X(SeveralOptionsPopup, 6) X(StarsPopup, 7) X(OfferPopup, 8) X(ClosedZone, 9) X(MapPopup, 10)   \
  X(SettingsPopup, 11) X(DailyReward, 12) X(InAppPopup, 13) X(NoAdsPopup, 14) X(PremiumPackPopup, 15)                  \
  X(HotelStatsPopup, 16) X(PrestigeUpgradePopup, 17) X(HalloweenPopup, 18) X(MessagePopup, 19)                         \
  X(UniversalOfferPopup, 20) X(RewardClaimPopup, 21) X(DailyQuestsPopup, 22) X(SoftOfferPopup, 23)                     \
  X(UnlockZoneOfferPopup, 24) X(DayResultsPopup, 25) X(CurrencySeparationPopup, 26) X(UpgradeStationPopup, 27)         \
  X(ResourcesInfoPopup, 28) X(BuilderTutorialPopup, 29) X(TicketsRemoval, 30) X(BattlePassPopup, 31)                   \
  X(BattlePassPurchaseProPopup, 32) X(BattlePassPurchaseElitePopup, 33) X(PiggyBank, 34) X(CloudSavePopup, 35)         \
  X(CloudRewardPopup, 36) X(CustomSavePopup, 37) X(CascadingAwardsPopup, 38) X(PlayerUpgrade, 40)                      \
  X(AbilityUnlockPopup, 41) X(NotEnoughTokens, 42) X(ModularEventStart, 43) X(ModularEventGoalsAndCompetition, 44)     \
  X(ModularEventNoConnection, 45) X(DailyBonusPopup, 47) X(ModularEventHWStart, 48) X(ModularEventHWNoConnection, 49)  \
  X(ModularEventHwGoalsAndCompetition, 50) X(ModularEventTGStart, 51) X(ModularEventTGNoConnection, 52)                \
  X(ModularEventTGGoalsAndCompetition, 53) X(MultiOfferPopup, 54) X(RewardsMarathon, 55)                               \
  X(ModularEventChristmasStart, 56) X(ModularEventChristmasNoConnection, 57)                                           \
  X(ModularEventChristmasGoalsAndCompetition, 58) X(EndlessOfferPopup, 59) X(ModularEventLotteryAndShop, 60)           \
  X(LotteryRewardsInfoPopup, 61) X(ModularEventValentineStart, 62) X(ModularEventValentineNoConnection, 63)            \
  X(ModularEventValentineNoTickets, 64) X(ModularEventLotteryAndShopResult, 65) X(ZoneUnlockResourcesInfoPopup, 66)    \
  X(ZoneUnlockResourcesTutorialPopup, 67)
// clang-format on
enum class PopupType : int { UI_POPUP_TYPES(ENGINE_ENUM_VALUE) };

/// Includes the types that `PopupTypeNamed` has added.
const engine::EnumTable& TableOf(PopupType);
/// The type of that name, a new one when there is none yet.
PopupType PopupTypeNamed(std::string_view name);

}  // namespace game
