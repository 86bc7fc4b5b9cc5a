#pragma once

#include "app/sim/Chores.h"

namespace sim {

/// A creature of a live event that runs by: whoever has something to catch it with goes after it.
void AddCreatures(const game::Hotel& hotel, engine::vec3 from, std::vector<Chore>& chores);

}  // namespace sim
