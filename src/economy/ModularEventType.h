#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The kinds of live events; stored by number. In all of them the player catches creatures: in Valentine for a prize
/// wheel and a shop, in the others for goals and a ranking.
// clang-format off
#define EVENTS_MODULAR_EVENTS(X)                                                                                       \
  X(None, 0) X(CockroachCatch, 1) X(CockroachCatchHelloween, 2) X(Thanksgiving, 3) X(Christmas, 4) X(Valentine, 5)
// clang-format on
ENGINE_ENUM(ModularEventType, EVENTS_MODULAR_EVENTS)

}  // namespace game
