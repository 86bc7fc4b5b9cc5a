#pragma once

#include "app/sim/Chores.h"

namespace sim {

/// Adds the creatures of a live event that run close by, if the player has tools to catch them.
void AddCreatures(const game::Hotel& hotel, engine::vec3 from, std::vector<Chore>& chores);

}  // namespace sim
