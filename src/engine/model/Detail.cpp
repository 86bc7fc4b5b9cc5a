#include "engine/model/Detail.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

int SidesFor(float radius, int wished, Detail detail) {
  const int near = wished > 0 ? wished : std::clamp(static_cast<int>(3.5f + 16 * std::sqrt(radius)), 6, 18);
  if (detail == Detail::Near) return near;
  const float sides = 0.6f + 16 * std::sqrt(radius);  // keeps the polygon within half a pixel of the true circle
  // A multiple of four, so that clothes get as many sides as the body below them, and a flat side in front, where
  // aprons and buttons are.
  const int even = static_cast<int>(std::lround(sides / 4)) * 4;
  return std::min(near, sides < 8 ? std::max(static_cast<int>(sides), 4) : even);
}

float WidthFor(float sides, Detail detail) {
  return detail == Detail::Near ? 1 : 2 / (1 + std::cos(std::numbers::pi_v<float> / sides));
}

float RoundFor(float round, Detail detail) {
  constexpr float kTwoPixels = 0.035f;
  return detail == Detail::Far && round < kTwoPixels ? 0 : round;
}

}  // namespace engine
