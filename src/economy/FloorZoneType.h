#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The icons and names of floor zones: areas on the floor where the player pays for objects and upgrades. Zones of
/// machines are named after what the machines sell.
// clang-format off
#define PROGRESSION_FLOOR_ZONES(X)                                                                                     \
  X(None, 0) X(RoomUnlock, 1) X(RoomUpgrade, 2) X(Toilet, 3) X(Cleaner, 4) X(CleanerUpgrade, 5) X(Reception, 6)        \
  X(Pool, 50) X(Sunbed, 51) X(FireZone, 52) X(Fireplace, 53) X(StoneGarden, 54) X(YogaPlace, 55) X(Cinema, 56)         \
  X(CinemaSeat, 57) X(Graveyard, 58) X(Grave, 59) X(Lunapark, 60) X(LunaparkSeat, 61) X(FestivalScene, 62)             \
  X(FestivalScenePlace, 63) X(FishingRoom, 64) X(FishingRoomPlace, 65) X(Amphitheater, 66) X(AmphitheaterPlace, 67)    \
  X(SPA, 68) X(SPASeat, 69)                                                                                            \
  X(ReceptionUpgrade, 7) X(Supplier, 8) X(SupplierUpgrade, 9) X(Parking, 10) X(Parker, 11) X(NewArea, 12)              \
  X(Elevator, 13) X(Bar, 14) X(Barman, 15) X(Vending, 16) X(Restaurant, 17) X(Waiter, 18) X(WaiterUpgrade, 19)         \
  X(SpecialRoom, 20) X(SpecialPlace, 21) X(Keeper, 22) X(KeeperUpgrade, 23) X(Can, 30) X(Coffee, 31)             \
  X(Potion, 32) X(FruitBasket, 33) X(Blaster, 34) X(DivingBallon, 35) X(GrapeWine, 36) X(ChocolateBox, 37)             \
  X(CascadeEndGame, 49)
// clang-format on
ENGINE_ENUM(FloorZoneType, PROGRESSION_FLOOR_ZONES)

}  // namespace game
