#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The tracks (rows of rewards) of a battle pass. All names but `None` are also reward ids.
#define PASSES_TRACKS(X) X(Free, 0) X(Pro, 1) X(Elite, 2) X(None, 3)
ENGINE_ENUM(BattlePassTrack, PASSES_TRACKS)

}  // namespace game
