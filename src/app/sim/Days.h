#pragma once

#include "app/sim/Options.h"

namespace sim {

/// Plays so many days, some minutes each, and prints the diary: a line of JSON for each day, and one for all of them.
void PlayDays(const Options& options);

}  // namespace sim
