/*
 * Turns a placed mesh into the planes that enclose it, so that a point can be tested by its side
 * of each plane. `Of` refuses what isn't closed and convex, and `Contains` relies on that.
 */
#include "engine/model/Solid.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float kSkin = 0.001f;  // metres; what lies less deep than this may still be seen

}  // namespace

std::optional<Solid> Solid::Of(const Geometry& shape, const mat4& place) {
  std::vector<vec3> points;
  for (const vec3 point : shape.points) points.emplace_back(place * vec4(point, 1));
  Solid solid;
  // The shape must have at least one point.
  solid._bounds = {points[0], points[0]};
  vec3 middle{0};
  for (const vec3 point : points) {
    solid._bounds.Include(point);
    middle += point / static_cast<float>(points.size());
  }
  vec3 closure{0};  // the sum of all faces' normals, which is zero for a closed surface
  float area = 0;
  for (std::size_t i = 0; i < shape.corners.size(); i += 3) {
    const vec3 a = points[shape.corners[i]];
    vec3 face = glm::cross(points[shape.corners[i + 1]] - a, points[shape.corners[i + 2]] - a);
    // The middle of a convex shape is inside it, so each face can be turned away from it whatever
    // the order of its corners.
    if (glm::dot(face, a - middle) < 0) face = -face;
    closure += face;
    area += glm::length(face);
    const vec3 normal = glm::normalize(face);
    const float distance = glm::dot(normal, a);
    const auto isKnown = [&](const Side& side) {
      return glm::dot(side.normal, normal) > 0.9999f && std::abs(side.distance - distance) < 1e-4f;
    };
    if (std::ranges::none_of(solid._sides, isKnown)) solid._sides.push_back({normal, distance});
  }
  const auto sticksOut = [&](vec3 point) {
    return std::ranges::any_of(solid._sides,
                               [&](const Side& side) { return glm::dot(side.normal, point) > side.distance + 1e-3f; });
  };
  // The six sides of a box cancel out; a single plate leaves its whole area and is refused.
  if (glm::length(closure) > area * 0.01f || std::ranges::any_of(points, sticksOut)) return std::nullopt;
  return solid;
}

bool Solid::Contains(vec3 point) const {
  return _bounds.Contains(point) && std::ranges::all_of(_sides, [&](const Side& side) {
           return glm::dot(side.normal, point) < side.distance - kSkin;
         });
}

}  // namespace engine
