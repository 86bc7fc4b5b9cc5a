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

/// The way done (0 to 1, some overshoot) after this share of the time (0 to 1).
float Apply(Ease ease, float share);

/// An authored way from 0 to 1; may overshoot. Written in content as a list of [time, value] keys, smoothly joined: a
/// key that is higher or lower than both neighbours is a peak, never passed.
struct Curve {
  std::vector<vec2> keys;
  float At(float time) const;
  bool IsEmpty() const { return keys.empty(); }
};

template <>
struct ValueTypeOf<Curve> {
  static ValueType Make() {
    static_assert(std::is_standard_layout_v<Curve> && sizeof(Curve) == sizeof(std::vector<vec2>));
    return ValueTypeOf<std::vector<vec2>>::Make();  // a curve lies where its only member lies
  }
};

}  // namespace engine
