/*
 * Implements the rotation, box and colour helpers on top of glm. `FromEuler` and `ToEuler` must
 * agree on the order of turns, and `FromHex` and `ToHex` on the order of channels and on an opaque
 * alpha being optional.
 */
#include "engine/base/Math.h"

#include <fmt/core.h>

#include <charconv>
#include <stdexcept>

namespace engine {

double RoundHalfEven(double value) {
  const double lower = std::floor(value);
  const double rest = value - lower;
  if (rest != 0.5) return rest < 0.5 ? lower : lower + 1;
  // 2.5 gives 2 and 3.5 gives 4; -2.5 has the floor -3, which is odd, and gives -2.
  return std::fmod(lower, 2.0) == 0 ? lower : lower + 1;
}

quat FromEuler(vec3 degrees) {
  const vec3 angle = glm::radians(degrees);
  return glm::angleAxis(angle.y, kUp) * glm::angleAxis(angle.x, kRight) * glm::angleAxis(angle.z, kForward);
}

vec3 ToEuler(const quat& rotation) {
  const vec3 forward = rotation * kForward;
  const float pitch = std::asin(glm::clamp(-forward.y, -1.0f, 1.0f));
  float yaw, roll;
  // Roll leaves forward alone, so pitch and yaw come from it. The y of right and up are the sine
  // and cosine of roll, both times the cosine of pitch, which vanishes near the poles.
  if (std::abs(forward.y) < 0.9999f) {
    yaw = std::atan2(forward.x, forward.z);
    roll = std::atan2((rotation * kRight).y, (rotation * kUp).y);
  } else {  // straight up or down: yaw and roll turn about the same axis
    const vec3 right = rotation * kRight;
    yaw = std::atan2(-right.z, right.x);
    roll = 0;
  }
  vec3 degrees = glm::degrees(vec3(pitch, yaw, roll));
  for (int i = 0; i < 3; ++i) {
    if (degrees[i] < 0) degrees[i] += 360;
  }
  return degrees;
}

quat LookRotation(vec3 forward, vec3 up) {
  const float length = glm::length(forward);
  if (length < 1e-6f) return quat(1, 0, 0, 0);
  const vec3 z = forward / length;
  vec3 x = glm::cross(up, z);
  // `up` is parallel to the view; either substitute keeps right at +x for a look straight up or
  // down.
  if (glm::length(x) < 1e-5f) x = glm::cross(z.y > 0 ? -kForward : kForward, z);
  x = glm::normalize(x);
  return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

vec3 MoveTowards(vec3 from, vec3 to, float step) {
  const vec3 way = to - from;
  const float distance = glm::length(way);
  // The test for 0 keeps a negative step from dividing by zero.
  return distance <= step || distance == 0 ? to : from + way / distance * step;
}

Bounds Bounds::MovedBy(const mat4& matrix) const {
  if (IsNothing()) return *this;
  const glm::mat3 turn(matrix);
  const vec3 center(matrix * vec4(Center(), 1));
  const vec3 half = Size() * 0.5f;
  // Absolute columns give the farthest corner on each axis: half sizes 1, 2, 3 turned 90 degrees
  // about y reach 3, 2, 1.
  const vec3 reach = glm::abs(turn[0]) * half.x + glm::abs(turn[1]) * half.y + glm::abs(turn[2]) * half.z;
  return {center - reach, center + reach};
}

Color Color::FromHex(std::string_view text) {
  unsigned value = 0;
  const bool hasAlpha = text.size() == 9;
  const bool looksRight = (text.size() == 7 || hasAlpha) && text[0] == '#';
  const char* end = text.data() + text.size();
  if (!looksRight || std::from_chars(text.data() + 1, end, value, 16).ptr != end) {
    throw std::invalid_argument(fmt::format("\"{}\" is no colour; write #RRGGBB or #RRGGBBAA", text));
  }
  // #FFC62E becomes FFC62EFF, so both forms have red at bit 24.
  if (!hasAlpha) value = value << 8 | 0xFF;
  const auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255.0f; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

std::string Color::ToHex() const {
  // Rounds, since cutting off could turn 198 / 255 * 255 into 197.
  const auto byte = [](float channel) { return static_cast<int>(std::lround(glm::clamp(channel, 0.0f, 1.0f) * 255)); };
  const std::string text = fmt::format("#{:02X}{:02X}{:02X}", byte(r), byte(g), byte(b));
  return byte(a) == 255 ? text : text + fmt::format("{:02X}", byte(a));
}

Color Mix(const Color& from, const Color& to, float share) {
  return {glm::mix(from.r, to.r, share), glm::mix(from.g, to.g, share), glm::mix(from.b, to.b, share),
          glm::mix(from.a, to.a, share)};
}

}  // namespace engine
