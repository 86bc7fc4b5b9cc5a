#pragma once

#include <vector>

#include "app/sim/Chores.h"

namespace sim {

/// What the hotel offers by the way stands on the floor until somebody steps up to it. A player does so now and then,
/// and decides when the popup asks; what it paid stands under `income` in the report. A new kind of offer is one more
/// line here. Those on the HUD need none: see `FindOfferButton`.
void AddOffers(const game::Hotel& hotel, std::vector<Chore>& chores);

}  // namespace sim
