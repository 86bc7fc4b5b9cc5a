#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The rows of rewards of a battle pass; the names of all but `None` are the ids of rewards.
#define PASSES_TRACKS(X) X(Free, 0) X(Pro, 1) X(Elite, 2) X(None, 3)
ENGINE_ENUM(BattlePassTrack, PASSES_TRACKS)

}  // namespace game
