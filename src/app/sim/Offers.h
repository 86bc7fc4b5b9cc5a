#pragma once

#include <vector>

#include "app/sim/Chores.h"

namespace sim {

/// Makes the player step up to an offer in the hotel now and then; he decides in its popup. Such offers stand on plain
/// zones of the class `ActivateZone`, so a new kind of offer works without a change here. The report lists what they
/// paid under `income`. For offers on the HUD see `FindOfferButton`.
void AddOffers(const game::Hotel& hotel, std::vector<Chore>& chores);

}  // namespace sim
