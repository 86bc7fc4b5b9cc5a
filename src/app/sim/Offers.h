#pragma once

#include <vector>

#include "app/sim/Chores.h"

namespace sim {

/// What the hotel offers by the way stands on the floor, on a zone that only asks whether one wants it. A player steps
/// up to it now and then, and decides when the popup asks; what it paid stands under `income` in the report. A new kind
/// of offer needs nothing here. For those on the HUD see `FindOfferButton`.
void AddOffers(const game::Hotel& hotel, std::vector<Chore>& chores);

}  // namespace sim
