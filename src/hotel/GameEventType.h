#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What may interrupt the player: popups, lessons, camera shows. `GameEventsService` decides the order.
// clang-format off
#define CORE_GAME_EVENTS(X)                                                                                            \
  X(None, 0) X(Tutorial, 1) X(SpecialHotelPopupQuit, 2) X(OfferPopup, 3) X(UnlockZoneShow, 4)                          \
  X(SpecialHotelPopupShow, 5) X(SpecialOfferShow, 6) X(DayResultsShow, 7) X(StarsPopupShow, 8)                         \
  X(CurrencySeparationShow, 9) X(TicketsRemovalShow, 10) X(PiggyBank, 11) X(CloudReward, 12) X(PlayerUpgradePopup, 13) \
  X(DailyBonus, 14) X(ModularEventStart, 15) X(ModularOfferPopup, 16) X(MultiOfferPopup, 17) X(MarathonPopup, 18)      \
  X(EndlessOfferPopup, 19)
// clang-format on
ENGINE_ENUM(GameEventType, CORE_GAME_EVENTS)

}  // namespace game
