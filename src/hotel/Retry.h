#pragma once

#include "engine/task/Task.h"

namespace game {

/// Tells the player that something has failed. True: try again; without `canSkip` there is no other answer.
engine::Task<bool> AskToRetry(bool canSkip, bool isNetworkAtFault);

}  // namespace game
