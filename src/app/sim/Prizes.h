#pragma once

#include "app/sim/Bot.h"

namespace sim {

/// The same player, but one who likes gifts: where a red dot says that there is something to take he looks after it,
/// and in a popup he takes what lies ready before he does anything else.
Mind TakingPrizes(Mind usual);

}  // namespace sim
