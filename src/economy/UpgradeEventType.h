#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What can be bought and upgraded in a hotel. `PoolCleaner` looks after the hotel's special room even if that isn't a
/// pool.
// clang-format off
#define PROGRESSION_UPGRADE_KINDS(X)                                                                                   \
  X(None, 0) X(Room, 1) X(RoomRw, 2) X(Zone, 3) X(Toilet, 4) X(Cleaner, 5) X(Reception, 6) X(Supplier, 7)              \
  X(Parking, 8) X(Parker, 9) X(Elevator, 10) X(Restaurant, 11) X(Waiter, 12) X(Vending, 13) X(Sunbed, 14) X(Pool, 15)  \
  X(PoolCleaner, 16) X(Bar, 17) X(Barman, 18) X(FireZone, 19) X(Fireplace, 20) X(Coffee, 22) X(StoneGarden, 23)        \
  X(YogaPlace, 24) X(Cinema, 26) X(CinemaSeat, 27) X(Graveyard, 28) X(Grave, 29) X(Lunapark, 31) X(LunaparkSeat, 32)   \
  X(RoomHard, 33) X(FestivalScene, 34) X(FestivalScenePlace, 35) X(CascadingEndGame, 37) X(ModularEventEndGame, 38)    \
  X(FishingRoom, 39) X(FishingRoomPlace, 40) X(Amphitheater, 42) X(AmphitheaterPlace, 43) X(SPA, 46) X(SPASeat, 47)
// clang-format on
ENGINE_ENUM(UpgradeEventType, PROGRESSION_UPGRADE_KINDS)

}  // namespace game
