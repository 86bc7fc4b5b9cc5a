#pragma once

#include "engine/base/Math.h"

namespace engine {

/// The space that a collider fills: an upright box, turned by any yaw, and everything within `radius` of it. A box has
/// radius 0; capsules and spheres have a box without width, which is a vertical line or a point.
struct Volume {
  Bounds bounds;
  vec2 center{0};   // x, z
  vec2 half{0};     // half the box's width and depth
  vec2 axis{1, 0};  // direction of the box's own x axis
  float bottom = 0, top = 0;
  float radius = 0;

  friend bool operator==(const Volume& a, const Volume& b) {
    return a.center == b.center && a.half == b.half && a.axis == b.axis && a.bottom == b.bottom && a.top == b.top &&
           a.radius == b.radius;
  }

  static Volume Box(vec3 center, vec2 axis, vec3 size);
  /// `height` counts from end to end; a sphere is as high as it is wide.
  static Volume Capsule(vec3 center, float radius, float height);

  /// A volume shrunk to nothing, such as a hidden zone, touches no other.
  bool IsEmpty() const { return bounds.min.x >= bounds.max.x || bounds.min.z >= bounds.max.z; }
  /// Touching from outside is not overlapping.
  bool Overlaps(const Volume& other) const { return bounds.Overlaps(other.bounds) && OverlapsExactly(other); }
  bool Contains(vec3 point) const;
  /// The distance at which a ray hits the volume (`direction` has length 1): 0 from inside, negative for a miss.
  float HitBy(vec3 from, vec3 direction) const;
  /// How far an upright cylinder must be moved on the floor to stand free; zero when it does.
  vec2 PushOut(vec2 point, float bodyRadius) const;

 private:
  bool OverlapsExactly(const Volume& other) const;
  vec2 ToOwn(vec2 way) const { return {glm::dot(way, axis), glm::dot(way, vec2(-axis.y, axis.x))}; }
  vec2 FromOwn(vec2 way) const { return axis * way.x + vec2(-axis.y, axis.x) * way.y; }
  float SquaredDistance(vec2 point) const;
};

}  // namespace engine
