/*
 * Builds collider volumes and answers questions about them: overlap, containment, ray hits and
 * push-out. Each volume is a rectangle on the floor, stretched from `bottom` to `top` and widened
 * by `radius`, so most tests turn points into the rectangle's own axes and treat height
 * separately. A zero radius selects flat-sided box arithmetic, any other the rounded kind. Nothing
 * is remembered between calls.
 */
#include "engine/physics/Volume.h"

#include <limits>

namespace engine {

namespace {

/// The part of a ray that lies inside all slabs so far; empty when `enter` is behind `exit`.
struct Stretch {
  float enter = -std::numeric_limits<float>::infinity();
  float exit = std::numeric_limits<float>::infinity();

  // A ray parallel to the slab never crosses its planes, so it keeps the whole stretch or loses
  // all of it. Since `exit` can only shrink, later slabs can't bring a lost ray back.
  void CutToSlab(float from, float direction, float min, float max) {
    if (std::abs(direction) < 1e-9f) {
      if (from < min || from > max) exit = -std::numeric_limits<float>::infinity();
      return;
    }
    const float a = (min - from) / direction, b = (max - from) / direction;
    // Sorting the two crossings makes the ray's sign irrelevant: from 3 in direction -1, the slab
    // -1..1 gives a = 4 and b = 2, so enter 2, exit 4.
    enter = std::max(enter, std::min(a, b));
    exit = std::min(exit, std::max(a, b));
  }
  float Result() const { return exit < std::max(enter, 0.0f) ? -1 : std::max(enter, 0.0f); }
};

// Solves a halved quadratic that needs `direction` of length 1. From 5 away towards radius 1: b =
// -5, c = 24, root = 1, so the hit is at 4.
float HitSphere(vec3 from, vec3 direction, vec3 center, float radius) {
  const vec3 way = from - center;
  const float b = glm::dot(way, direction);
  const float c = glm::dot(way, way) - radius * radius;
  if (c <= 0) return 0;
  const float root = b * b - c;
  return root < 0 || b > 0 ? -1 : -b - std::sqrt(root);
}

/// The side of an endless upright cylinder.
float HitCylinder(vec3 from, vec3 direction, vec2 center, float radius) {
  const vec2 way = vec2(from.x, from.z) - center, flat(direction.x, direction.z);
  // The flattened direction is shorter than 1 for a sloping ray; keeping `a` in the formula makes
  // the result a distance along the full ray. A vertical ray has no side to hit.
  const float a = glm::dot(flat, flat);
  if (a < 1e-12f) return -1;
  const float b = glm::dot(way, flat);
  const float root = b * b - a * (glm::dot(way, way) - radius * radius);
  return root < 0 ? -1 : (-b - std::sqrt(root)) / a;
}

// Half the length of the rectangle's shadow on `along`, which must have length 1; `radius` is not
// included.
float Spread(const Volume& volume, vec2 along) {
  const vec2 side(-volume.axis.y, volume.axis.x);
  return std::abs(glm::dot(volume.axis, along)) * volume.half.x + std::abs(glm::dot(side, along)) * volume.half.y;
}

bool AreApartAlong(vec2 axis, const Volume& a, const Volume& b) {
  return std::abs(glm::dot(b.center - a.center, axis)) >= Spread(a, axis) + Spread(b, axis);
}

}  // namespace

Volume Volume::Box(vec3 center, vec2 axis, vec3 size) {
  Volume box;
  box.center = {center.x, center.z};
  box.half = vec2(size.x, size.z) * 0.5f;
  box.axis = axis;
  box.bottom = center.y - size.y * 0.5f;
  box.top = center.y + size.y * 0.5f;
  const vec2 reach(Spread(box, {1, 0}), Spread(box, {0, 1}));
  box.bounds = {{center.x - reach.x, box.bottom, center.z - reach.y},
                {center.x + reach.x, box.top, center.z + reach.y}};
  return box;
}

Volume Volume::Capsule(vec3 center, float radius, float height) {
  Volume capsule;
  // Half the line between the centres of the round ends: height 1.8 and radius 0.35 give 0.55. At
  // a height of twice the radius or less it is 0, which leaves a sphere.
  const float core = std::max(height * 0.5f - radius, 0.0f);
  capsule.center = {center.x, center.z};
  capsule.bottom = center.y - core;
  capsule.top = center.y + core;
  capsule.radius = radius;
  const vec3 reach(radius, radius + core, radius);
  capsule.bounds = {center - reach, center + reach};
  return capsule;
}

float Volume::SquaredDistance(vec2 point) const {
  const vec2 outside = glm::max(glm::abs(ToOwn(point - center)) - half, vec2(0));
  return glm::dot(outside, outside);
}

bool Volume::OverlapsExactly(const Volume& other) const {
  const float reach = radius + other.radius;
  // Two boxes: rectangles are apart exactly when a side direction of either one separates them.
  if (reach == 0) {
    return top > other.bottom && other.top > bottom && !AreApartAlong(axis, *this, other) &&
           !AreApartAlong({-axis.y, axis.x}, *this, other) && !AreApartAlong(other.axis, *this, other) &&
           !AreApartAlong({-other.axis.y, other.axis.x}, *this, other);
  }
  const float gap = std::max(std::max(bottom - other.top, other.bottom - top), 0.0f);
  // Measures from the box's rectangle to the round volume's centre, which suffices because a round
  // one has no width of its own.
  const float apart = radius == 0 ? SquaredDistance(other.center) : other.SquaredDistance(center);
  return apart + gap * gap < reach * reach;
}

bool Volume::Contains(vec3 point) const {
  const float gap = std::max(std::max(bottom - point.y, point.y - top), 0.0f);
  return SquaredDistance({point.x, point.z}) + gap * gap <= radius * radius;
}

float Volume::HitBy(vec3 from, vec3 direction) const {
  if (radius == 0) {
    const vec2 start = ToOwn(vec2(from.x, from.z) - center), way = ToOwn({direction.x, direction.z});
    Stretch stretch;
    stretch.CutToSlab(start.x, way.x, -half.x, half.x);
    stretch.CutToSlab(start.y, way.y, -half.y, half.y);
    stretch.CutToSlab(from.y, direction.y, bottom, top);
    return stretch.Result();
  }
  if (Contains(from)) return 0;
  const float side = HitCylinder(from, direction, center, radius);
  // A hit beyond the straight part doesn't count; there the end spheres decide.
  const float height = from.y + direction.y * side;
  if (side >= 0 && height >= bottom && height <= top) return side;
  const float low = HitSphere(from, direction, {center.x, bottom, center.y}, radius);
  const float high = HitSphere(from, direction, {center.x, top, center.y}, radius);
  // A miss is -1, so the larger value picks the only hit, while two hits need the smaller.
  return low < 0 || high < 0 ? std::max(low, high) : std::min(low, high);
}

// Ignores height, so callers must choose volumes at the body's level.
vec2 Volume::PushOut(vec2 point, float bodyRadius) const {
  const float reach = radius + bodyRadius;
  const vec2 own = ToOwn(point - center);
  const vec2 way = own - glm::clamp(own, -half, half);
  const float distance = glm::length(way);
  if (distance >= reach) return vec2(0);
  if (distance > 1e-6f) return FromOwn(way / distance * (reach - distance));
  // The body's centre is inside the rectangle: pushes it out through the nearest side.
  const vec2 left = half - glm::abs(own);
  if (left.x < left.y) return FromOwn({std::copysign(left.x + reach, own.x), 0});
  return FromOwn({0, std::copysign(left.y + reach, own.y)});
}

}  // namespace engine
