#pragma once

#include <string>

#include "engine/base/Enum.h"

namespace game {

#define ECONOMY_PRIZE_STEPS(X) X(Offered, 0) X(Earned, 1) X(Paid, 2) X(Expired, 3)
ENGINE_ENUM(PrizeStep, ECONOMY_PRIZE_STEPS)

/// The way of a prize to the player: he can reach something, does so, and gets what it pays, or lets it go. Told on the
/// hotel's bus by whoever gives prizes, so that one can see whether anything stays owed. Not all are offered before.
struct PrizeEvent {
  std::string source;  // "daily_quests"
  std::string name;    // of the quest, the day, the stage
  PrizeStep step = PrizeStep::Earned;
};

}  // namespace game
