#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The vehicles. Names are reward ids; numbers are stored in saves.
// clang-format off
#define PLAYER_VEHICLES(X)                                                                                             \
  X(None, 0) X(Monocycle, 1) X(Pony, 2) X(Carpet, 3) X(Suitcase, 4) X(Barrel, 5) X(Chair, 6) X(Segway, 7) X(Fan, 8)    \
  X(HatHelicopter, 9) X(Jetpack, 10) X(Pogo, 11) X(Broom, 12) X(Wings, 13) X(Bicycle, 14) X(Dolphin, 15)               \
  X(LunarRover, 16) X(UFO, 17) X(Quadbike, 18) X(Lawnmower, 19) X(Waterbike, 20) X(Duck, 21) X(Chariot, 22)            \
  X(Cloud, 23) X(Plane, 24) X(Baloons, 25)
// clang-format on
ENGINE_ENUM(TransportType, PLAYER_VEHICLES)

}  // namespace game
