#pragma once

#include "economy/Cost.h"

namespace game {
class GameSession;

/// What the next thing in this hotel costs, in its own money: the measure of "Soft" rewards.
Price NextPrice(const GameSession& hotel);

}  // namespace game
