#pragma once

#include <cmath>

#include "engine/App.h"

namespace game {

/// The next step on the way to a target that may still change: fast at first, nearly there after a quarter of a second.
template <class Value>
Value Approach(const Value& now, const Value& target) {
  constexpr float kPace = 14, kNear = 0.01f;
  const float share = 1 - std::exp(-kPace * engine::App::Get().time.unscaledDelta);
  return glm::distance(now, target) < kNear ? target : glm::mix(now, target, share);
}

}  // namespace game
