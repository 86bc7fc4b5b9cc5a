#pragma once

#include "app/sim/Options.h"

namespace sim {

/// Plays some minutes on each of several days and prints the diary: a line of JSON for each day, and one for all days
/// together.
void PlayDays(const Options& options);

}  // namespace sim
