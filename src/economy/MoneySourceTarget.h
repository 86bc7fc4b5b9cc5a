#pragma once

#include <string>

#include "core/LowerCase.h"
#include "engine/base/Enum.h"

namespace game {

/// Where money comes from and goes to. Only the names matter: reports contain them, in lower case, as the place of a
/// balance change.
// clang-format off
#define UI_MONEY_PLACES(X)                                                                                             \
  X(None, 0) X(Reception, 1) X(Tips, 2) X(Rw_Button, 3) X(Toilet, 4) X(Stars_Popup, 5) X(Parking, 6) X(Tips_Vip, 7)    \
  X(Instant_Offer, 8) X(Hotel_Income_Collect, 9) X(Restaurant_Table, 10) X(Vending, 11) X(Pool, 12) X(Bar, 13)         \
  X(FireZone, 14) X(Coffee, 15) X(Guest_Wish, 16) X(Stone_Garden, 17) X(Prestige_Upgrade, 18) X(Event_Quest, 19)       \
  X(Cinema, 20) X(Graveyard, 21) X(LunaPark, 22) X(DayResultsCollect, 23) X(CurrencySeparationPopup, 24)               \
  X(From_Tickets, 25) X(Instant_Offer_Hard, 26) X(Stars_Popup_Hard, 27) X(Initial, 28)                                 \
  X(Hotel_Income_Collect_Hard, 29) X(bank_reward, 30) X(Multi_Offer_Reward, 31) X(Zone_Upgrade, 32)                    \
  X(Room_Upgrade, 33) X(Cleaner_Upgrade, 34) X(Reception_Upgrade, 35) X(Toilet_Upgrade, 36) X(Supplier_Upgrade, 37)    \
  X(Parking_Upgrade, 38) X(Parker_Upgrade, 39) X(Elevator_Upgrade, 40) X(Restaurant_Upgrade, 41)                       \
  X(Waiter_Upgrade, 42) X(Vending_Upgrade, 43) X(Sunbed_Upgrade, 44) X(Pool_Upgrade, 45) X(PoolCleaner_Upgrade, 46)    \
  X(Bar_Upgrade, 47) X(Barman_Upgrade, 48) X(Fire_Zone_Upgrade, 49) X(Fireplace_Upgrade, 50)                           \
  X(Lumberjack_Upgrade, 51) X(Rewarded_Video, 52) X(Coffee_Upgrade, 53) X(StoneGarden_Upgrade, 54)                     \
  X(YogaPlace_Upgrade, 55) X(YogaCleaner_Upgrade, 56) X(Cinema_Upgrade, 57) X(CinemaSeat_Upgrade, 58)                  \
  X(Graveyard_Upgrade, 59) X(Grave_Upgrade, 60) X(Undertaker_Upgrade, 61) X(Lunapark_Zone_Upgrade, 62)                 \
  X(LunaparkPlace_Upgrade, 63) X(LunaparkCleaner_Upgrade, 64) X(skip_supply_timer, 65) X(water_suply, 66)              \
  X(electricity_supply, 67) X(hard_conversion, 68) X(FestivalScene_Upgrade, 69) X(FestivalScenePlace_Upgrade, 70)      \
  X(FestivalSceneCleaner_Upgrade, 71) X(FestivalScene, 72) X(CascadeEndGame, 73) X(HuntEventEndGame, 74)               \
  X(FishingRoom_Upgrade, 75) X(FishingRoomPlace_Upgrade, 76) X(FishingRoomCleaner_Upgrade, 77) X(FishingRoom, 78)      \
  X(Amphitheater_Upgrade, 79) X(AmphitheaterPlace_Upgrade, 80) X(AmphitheateCleaner_Upgrade, 81)                       \
  X(GreeceVending_Upgrade, 82) X(SPA_Upgrade, 83) X(SPAPlace_Upgrade, 84) X(SPACleaner_Upgrade, 85)                    \
  X(JacuzziCleaner_Upgrade, 86)
// clang-format on
ENGINE_ENUM(MoneySourceTarget, UI_MONEY_PLACES)

/// The place that a balance change names, such as "reception".
inline std::string PlaceOf(MoneySourceTarget source) { return ToLower(engine::ToName(source)); }

}  // namespace game
