#pragma once

#include <string>

#include "engine/base/Enum.h"

namespace game {

#define ECONOMY_PRIZE_STEPS(X) X(Offered, 0) X(Earned, 1) X(Paid, 2) X(Expired, 3)
ENGINE_ENUM(PrizeStep, ECONOMY_PRIZE_STEPS)

/// One step of a prize on its way to the player: offered, earned, then paid or expired; some prizes are earned without
/// being offered first. Features that give prizes report this on the hotel's event bus, so that prizes that were earned
/// but never paid can be found.
struct PrizeEvent {
  std::string source;  // the feature, such as "daily_quests"
  std::string name;    // which quest, day or stage the prize is for
  PrizeStep step = PrizeStep::Earned;
};

}  // namespace game
