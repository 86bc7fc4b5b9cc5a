#pragma once

#include "engine/base/Enum.h"

namespace game {

/// How far the opening of a hotel has come; the loading bar follows it.
// clang-format off
#define STARTUP_LOAD_STATES(X) \
  X(None, 0) X(Tessom, 1) /* the publisher's kit gets ready */ X(SceneLoad, 2) X(Init, 3)
// clang-format on
ENGINE_ENUM(LoadState, STARTUP_LOAD_STATES)

}  // namespace game
