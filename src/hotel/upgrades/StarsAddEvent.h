#pragma once

#include <string>

#include "engine/base/Math.h"

namespace game {

/// The hotel got stars; they fly from `position`.
struct StarsAddEvent {
  engine::vec3 position{0};
  int amount = 0;
  int previousAmount = 0;
  std::string placement;
};

}  // namespace game
