#pragma once

#include <cstdint>
#include <utility>

#include "engine/base/Math.h"

namespace engine {

/// A seedable source of random numbers that gives the same sequence on every machine.
class Random {
 public:
  explicit Random(std::uint64_t seed) : _state(seed) { Next(); }

  /// A whole number from `from` up to, not including, `to`; `from` when the range is empty.
  int Range(int from, int to) {
    if (to <= from) return from;
    const auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
    return static_cast<int>(from + static_cast<std::int64_t>((static_cast<std::uint64_t>(Next()) * width) >> 32));
  }
  /// A number from `from` to `to`, both possible.
  float Range(float from, float to) { return from + (to - from) * Unit(); }
  /// 0 to 1, both possible.
  float Unit() { return static_cast<float>(Next() >> 8) / static_cast<float>(0xFFFFFF); }
  /// 0 never happens, 1 always does.
  bool Chance(float probability) { return static_cast<float>(Next() >> 8) < probability * 0x1000000; }

  vec2 InUnitCircle() {
    const float radius = std::sqrt(Unit());
    const float angle = Unit() * 6.2831853f;
    return {radius * std::cos(angle), radius * std::sin(angle)};
  }
  vec3 InUnitSphere() {
    for (;;) {
      const vec3 point{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};  // braces fix evaluation order
      if (glm::dot(point, point) <= 1) return point;
    }
  }

  template <class List>
  void Shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) std::swap(list[i], list[Range(0, i + 1)]);
  }

 private:
  std::uint32_t Next() {  // PCG: small, quick and the same everywhere
    const std::uint64_t old = _state;
    _state = old * 6364136223846793005ULL + 1442695040888963407ULL;
    const auto mixed = static_cast<std::uint32_t>(((old >> 18) ^ old) >> 27);
    const auto turn = static_cast<std::uint32_t>(old >> 59);
    return mixed >> turn | mixed << (-turn & 31);
  }

  std::uint64_t _state;
};

}  // namespace engine
