#pragma once

#include "economy/Cost.h"

namespace game {
class GameSession;

/// The highest price of anything for sale in this hotel now, except hallways, in the hotel's own currency. When nothing
/// else is for sale, the last price paid for the guest room that was unlocked most recently. "Soft" rewards are
/// multiples of it.
Price NextPrice(const GameSession& hotel);

}  // namespace game
