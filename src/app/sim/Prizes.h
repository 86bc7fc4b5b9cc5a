#pragma once

#include "app/sim/Bot.h"

namespace sim {

/// A mind like `usual`, but fond of gifts: it follows the red dots on the HUD, and in a popup first takes whatever is
/// ready for the player.
Mind TakingPrizes(Mind usual);

}  // namespace sim
