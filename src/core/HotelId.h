#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The names are those of the hotels' scenes and folders.
// clang-format off
#define STARTUP_HOTELS(X)                                                                                              \
  X(None, 0) X(Hotel_1, 1) X(Hotel_2, 2) X(Hotel_3, 3) X(Hotel_4, 4) X(Hotel_Halloween, 5) X(Hotel_6, 6)               \
  X(Hotel_7, 7) X(Hotel_8, 8) X(Hotel_9, 9) X(Hotel_10, 10) X(Hotel_11, 11)
// clang-format on
ENGINE_ENUM(HotelId, STARTUP_HOTELS)

}  // namespace game
