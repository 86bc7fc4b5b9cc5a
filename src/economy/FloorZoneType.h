#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The pictures and names of floor zones.
// clang-format off
#define PROGRESSION_FLOOR_ZONES(X)                                                                                     \
  X(None, 0) X(RoomUnlock, 1) X(RoomUpgrade, 2) X(Toilet, 3) X(Cleaner, 4) X(CleanerUpgrade, 5) X(Reception, 6)        \
  X(ReceptionUpgrade, 7) X(Supplier, 8) X(SupplierUpgrade, 9) X(Parking, 10) X(Parker, 11) X(NewArea, 12)              \
  X(Elevator, 13) X(Bar, 14) X(Barman, 15) X(Can, 16) X(Restaurant, 17) X(Waiter, 18) X(WaiterUpgrade, 19) X(Pool, 20) \
  X(Sunbed, 21) X(Keeper, 22) X(KeeperUpgrade, 23) X(FireZone, 24) X(Fireplace, 25) X(StoneGarden, 26)                 \
  X(YogaPlace, 27) X(Cinema, 28) X(CinemaSeat, 29) X(Graveyard, 30) X(Grave, 31) X(Lunapark, 32) X(LunaparkSeat, 33)   \
  X(FestivalScene, 34) X(FestivalScenePlace, 35) X(FishingRoom, 36) X(FishingRoomPlace, 37) X(Amphitheater, 38)        \
  X(AmphitheaterPlace, 39) X(SPA, 40) X(SPASeat, 41) X(Coffee, 42) X(Potion, 43) X(FruitBasket, 44) X(Blaster, 45)     \
  X(DivingBallon, 46) X(GrapeWine, 47) X(ChocolateBox, 48) X(CascadeEndGame, 49)
// clang-format on
ENGINE_ENUM(FloorZoneType, PROGRESSION_FLOOR_ZONES)

}  // namespace game
