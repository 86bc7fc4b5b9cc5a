#pragma once

#include "engine/base/Math.h"

namespace engine {

/// The space that a collider fills: an upright core, which is a rectangle on the floor (turned by any yaw) times a span
/// of height, with a rounding around it. Boxes have no rounding; capsules and spheres have a core without width.
struct Volume {
  Bounds bounds;
  vec2 center{0};   // x, z
  vec2 half{0};     // of the rectangle
  vec2 axis{1, 0};  // where the rectangle's own x points
  float bottom = 0, top = 0;
  float radius = 0;

  friend bool operator==(const Volume& a, const Volume& b) {
    return a.center == b.center && a.half == b.half && a.axis == b.axis && a.bottom == b.bottom && a.top == b.top &&
           a.radius == b.radius;
  }

  static Volume Box(vec3 center, vec2 axis, vec3 size);
  /// `height` counts from end to end; a sphere is as high as it is wide.
  static Volume Capsule(vec3 center, float radius, float height);

  /// Something shrunk to nothing, as a hidden zone is, meets nobody.
  bool IsEmpty() const { return bounds.min.x >= bounds.max.x || bounds.min.z >= bounds.max.z; }
  /// Touching from outside is not overlapping.
  bool Overlaps(const Volume& other) const { return bounds.Overlaps(other.bounds) && OverlapsExactly(other); }
  bool Contains(vec3 point) const;
  /// How far along a ray (of length 1) it is hit: 0 from inside, negative when missed.
  float HitBy(vec3 from, vec3 direction) const;
  /// How far an upright round body must be moved on the floor to stand free; zero when it does.
  vec2 PushOut(vec2 point, float bodyRadius) const;

 private:
  bool OverlapsExactly(const Volume& other) const;
  vec2 ToOwn(vec2 way) const { return {glm::dot(way, axis), glm::dot(way, vec2(-axis.y, axis.x))}; }
  vec2 FromOwn(vec2 way) const { return axis * way.x + vec2(-axis.y, axis.x) * way.y; }
  float SquaredDistance(vec2 point) const;
};

}  // namespace engine
