/*
 * Maps progress to eased progress, either by a fixed formula in Apply or by a smooth curve through
 * keys in Curve::At. The curve is cubic between two keys, with slopes that Slope derives from the
 * neighbouring keys.
 */
#include "engine/tween/Ease.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float kPi = 3.14159265f;
constexpr float kOvershoot = 1.70158f;  // overshoots by a tenth of the way

float InBack(float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); }

// Four parabolas that each reach 1 where the next begins, with low points at 0.75, 0.9375 and
// 0.984375 in between.
float OutBounce(float t) {
  constexpr float strength = 7.5625f, width = 2.75f;
  if (t < 1 / width) return strength * t * t;
  if (t < 2 / width) return strength * (t - 1.5f / width) * (t - 1.5f / width) + 0.75f;
  if (t < 2.5f / width) return strength * (t - 2.25f / width) * (t - 2.25f / width) + 0.9375f;
  return strength * (t - 2.625f / width) * (t - 2.625f / width) + 0.984375f;
}

/// The slope of the straight line from a key to the next.
float Chord(const std::vector<vec2>& keys, std::size_t i) {
  const vec2 way = keys[i + 1] - keys[i];
  // Keys at the same time would otherwise divide by zero.
  return way.x > 0 ? way.y / way.x : 0;
}

// Inside, the harmonic mean of the slopes on both sides, so 1 and 3 give 1.5. It is 0 where the
// direction turns, so the curve doesn't swing beyond a key that is a peak. The ends derive theirs
// from the inner neighbour, and two keys give a straight line. Needs at least two keys.
float Slope(const std::vector<vec2>& keys, std::size_t i) {
  const std::size_t last = keys.size() - 1;
  if (last < 2) return Chord(keys, 0);
  if (i == 0) return 1.5f * Chord(keys, 0) - 0.5f * Slope(keys, 1);
  if (i == last) return 1.5f * Chord(keys, last - 1) - 0.5f * Slope(keys, last - 1);
  const float before = Chord(keys, i - 1), after = Chord(keys, i);
  return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

}  // namespace

float Apply(Ease ease, float t) {
  // The Out forms are the In forms run backwards: 1 - In(1 - t).
  const float rest = 1 - t;
  switch (ease) {
    case Ease::Linear: return t;
    case Ease::InSine: return 1 - std::cos(t * kPi / 2);
    case Ease::OutSine: return std::sin(t * kPi / 2);
    case Ease::InOutSine: return (1 - std::cos(t * kPi)) / 2;
    case Ease::InQuad: return t * t;
    case Ease::OutQuad: return 1 - rest * rest;
    case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest;
    case Ease::InCubic: return t * t * t;
    case Ease::OutCubic: return 1 - rest * rest * rest;
    case Ease::InOutCubic: return t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest;
    // The formula alone would end at about 0.999.
    case Ease::OutExpo: return t >= 1 ? 1 : 1 - std::exp2(-10 * t);
    case Ease::InBack: return InBack(t);
    case Ease::OutBack: return 1 - InBack(rest);
    case Ease::InOutBack: return t < 0.5f ? InBack(2 * t) / 2 : 1 - InBack(2 * rest) / 2;
    case Ease::OutElastic:
      // Exact at the ends, where the formula would give about 1.0005 for 1.
      if (t <= 0 || t >= 1) return t;
      return std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * kPi / 3) + 1;
    case Ease::OutBounce: return OutBounce(t);
  }
  return t;
}

float Curve::At(float time) const {
  if (keys.empty()) return time;
  if (time <= keys.front().x) return keys.front().y;
  if (time >= keys.back().x) return keys.back().y;
  // Needs keys sorted by time. The checks above leave only times strictly between the first and
  // the last key, so `next` has a key before it and the width is above 0.
  const auto next = std::ranges::upper_bound(keys, time, {}, &vec2::x);
  const auto i = static_cast<std::size_t>(next - keys.begin()) - 1;
  const float width = keys[i + 1].x - keys[i].x;
  const float t = (time - keys[i].x) / width;
  const float t2 = t * t, t3 = t2 * t;
  // A cubic Hermite curve. Slopes are per unit of time while t runs from 0 to 1, hence the factor
  // `width`.
  return (2 * t3 - 3 * t2 + 1) * keys[i].y + (t3 - 2 * t2 + t) * width * Slope(keys, i) +
         (3 * t2 - 2 * t3) * keys[i + 1].y + (t3 - t2) * width * Slope(keys, i + 1);
}

}  // namespace engine
