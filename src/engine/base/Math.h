#pragma once

#include <cmath>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <string>
#include <string_view>

/// Axes: x right, y up, z into the screen, left-handed; forward is +z. Metres, seconds, degrees in data.
namespace engine {

using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

inline constexpr vec3 kForward{0, 0, 1};
inline constexpr vec3 kUp{0, 1, 0};
inline constexpr vec3 kRight{1, 0, 0};

/// To the nearest whole number, halves to the even neighbour: the rule for money and counts.
double RoundHalfEven(double value);

/// Yaw (y) after pitch (x) after roll (z), in degrees.
quat FromEuler(vec3 degrees);
/// The angles of FromEuler, each in 0..360.
vec3 ToEuler(const quat& rotation);
/// The rotation that looks along `forward`; the identity when `forward` is zero.
quat LookRotation(vec3 forward, vec3 up = kUp);

/// Moves `from` towards `to` by at most `step`.
vec3 MoveTowards(vec3 from, vec3 to, float step);

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  /// From sRGB such as "#FFC62E" or "#FFC62E80"; channels stay sRGB. Throws on anything else.
  static Color FromHex(std::string_view text);
  std::string ToHex() const;
  friend bool operator==(const Color&, const Color&) = default;
};

Color Mix(const Color& from, const Color& to, float share);

/// An axis-aligned box.
struct Bounds {
  vec3 min{0}, max{0};

  vec3 Center() const { return (min + max) * 0.5f; }
  vec3 Size() const { return max - min; }
  bool Contains(vec3 point) const {
    return point.x >= min.x && point.y >= min.y && point.z >= min.z && point.x <= max.x && point.y <= max.y &&
           point.z <= max.z;
  }
  bool Overlaps(const Bounds& other) const {
    return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y &&
           min.z <= other.max.z && max.z >= other.min.z;
  }
  void Include(vec3 point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
  }
  void Include(const Bounds& other) {
    min = glm::min(min, other.min);
    max = glm::max(max, other.max);
  }

  /// An empty box that contains not even a point; a start for `Include`.
  static Bounds Nothing() { return {vec3(1e30f), vec3(-1e30f)}; }
  bool IsNothing() const { return min.x > max.x; }
  /// The box around this one after a matrix has transformed it.
  Bounds MovedBy(const mat4& matrix) const;
};

}  // namespace engine
