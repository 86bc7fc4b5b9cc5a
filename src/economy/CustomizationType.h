#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What the player can redecorate, and which part of it; stored by number.
// clang-format off
#define COSMETICS_TARGETS(X) X(None, 0) X(Hotel, 1) X(Room, 2)
#define COSMETICS_ITEMS(X)                                                                                             \
  X(None, 0) X(Wallpaper, 1) X(Bed, 2) X(Sofa, 3) X(Floor, 4) X(Carpet, 5) X(Picture, 6) X(Curtains, 7) X(TV, 8)
// clang-format on
ENGINE_ENUM(CustomizeTargetType, COSMETICS_TARGETS)
ENGINE_ENUM(CustomizationItemType, COSMETICS_ITEMS)

}  // namespace game
