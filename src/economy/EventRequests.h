#pragma once

#include <string>

#include "economy/UpgradeEventType.h"
#include "engine/base/Math.h"

/// What other code asks of the live events and of the income booster, through ReactiveData.
namespace game {

/// Event points that fly from a place in the world to the score bar.
struct CollectedEventPointsData {
  int additionalCount = 0;
  engine::vec3 position{0};
  std::string analyticsSource;
  UpgradeEventType upgradeEventType = UpgradeEventType::None;
};

/// Starts the income booster, or lengthens it.
struct StartBoosterData {
  int duration = 0;  // minutes
  std::string source;
};

}  // namespace game
