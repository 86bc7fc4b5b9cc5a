#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/data/Fields.h"

namespace engine {

// clang-format off
#define ENGINE_EASES(X)                                                                                             \
  X(Linear, 0) X(InSine, 1) X(OutSine, 2) X(InOutSine, 3) X(InQuad, 4) X(OutQuad, 5) X(InOutQuad, 6) X(InCubic, 7)  \
  X(OutCubic, 8) X(InOutCubic, 9) X(OutExpo, 10) X(InBack, 11) X(OutBack, 12) X(InOutBack, 13) X(OutElastic, 14)    \
  X(OutBounce, 15)
ENGINE_ENUM(Ease, ENGINE_EASES)
// clang-format on

/// The progress (0 to 1, some overshoot) after this share of the time (0 to 1).
float Apply(Ease ease, float share);

/// A hand-made curve: the progress of a tween over its time, or the size, height or volume of something. Written in
/// content as a list of [time, value] keys with times from 0 to 1, smoothly joined; the curve never goes beyond a key
/// that is higher or lower than both neighbours.
struct Curve {
  std::vector<vec2> keys;
  float At(float time) const;
  bool IsEmpty() const { return keys.empty(); }
};

template <>
struct ValueTypeOf<Curve> {
  static ValueType Make() {
    static_assert(std::is_standard_layout_v<Curve> && sizeof(Curve) == sizeof(std::vector<vec2>));
    return ValueTypeOf<std::vector<vec2>>::Make();  // a Curve has the same address as this list, its only member
  }
};

}  // namespace engine
