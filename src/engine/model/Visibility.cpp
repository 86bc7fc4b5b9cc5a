/*
 * Tests each triangle by sending rays from sample points on its front in a fixed set of
 * directions. One ray that meets nothing within the tree's reach is enough to keep the triangle.
 * The tree holds all triangles, including those that turn out to be hidden.
 */
#include "engine/model/Visibility.h"

#include <algorithm>
#include <cmath>

#include "engine/model/TriangleTree.h"

namespace engine {

namespace {

constexpr float kLift = 0.003f;  // rays start this far off the surface, or each triangle would hide itself
constexpr float kDense = 0.25f;  // metres between the sample points on a triangle; more on one that is larger than 3 m
constexpr float kGrazing = 0.02f;
constexpr float kMargin = 0.01f;  // metres that sample points are moved in from the triangle's edges: half a pixel

std::vector<vec3> DirectionsOf(Sight sight) {
  std::vector<vec3> directions;
  constexpr int kAround = 10;
  // From above these are 4 rings, from 30 to 82.5 degrees, with 40 directions; from anywhere 10
  // rings with 100.
  for (float height = sight == Sight::Above ? 30 : -75; height < 90; height += 17.5f) {
    for (int i = 0; i < kAround; ++i) {
      // 35 degrees are the distance of two rings, so each ring is turned by half a step, 18
      // degrees, against the last and the directions don't line up.
      const float up = glm::radians(height), turn = glm::radians(360 * (static_cast<float>(i) + height / 35) / kAround);
      directions.emplace_back(std::cos(up) * std::cos(turn), std::sin(up), std::cos(up) * std::sin(turn));
    }
  }
  return directions;
}

bool IsSeen(vec3 a, vec3 b, vec3 c, const TriangleTree& tree, const std::vector<vec3>& directions) {
  // The order of corners decides which side is the front; reversed, the back would be tested.
  const vec3 normal = glm::normalize(glm::cross(b - a, c - a));
  const vec3 middle = (a + b + c) / 3.0f;
  const float longest = std::max({glm::distance(a, b), glm::distance(b, c), glm::distance(c, a)});
  const int steps = std::clamp(static_cast<int>(std::ceil(longest / kDense)), 2, 12);
  for (const vec3 way : directions) {
    if (glm::dot(way, normal) < kGrazing) continue;
    for (int i = 0; i <= steps; ++i) {
      for (int j = 0; i + j <= steps; ++j) {
        const vec3 place =
            a + ((b - a) * static_cast<float>(i) + (c - a) * static_cast<float>(j)) / static_cast<float>(steps);
        // At most 0.3 of the way to the middle, so that the sample points of a tiny triangle don't
        // run together or past it.
        const vec3 inwards = (middle - place) * std::min(0.3f, kMargin / std::max(glm::distance(middle, place), 1e-6f));
        if (!tree.IsHit(place + inwards + normal * kLift, way)) return true;
      }
    }
  }
  return false;
}

}  // namespace

std::vector<std::uint32_t> FindSeen(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners,
                                    Sight sight) {
  static const std::vector<vec3> above = DirectionsOf(Sight::Above), anywhere = DirectionsOf(Sight::Anywhere);
  const TriangleTree tree(points, corners);
  std::vector<std::uint32_t> seen;
  for (std::size_t i = 0; i < corners.size(); i += 3) {
    if (IsSeen(points[corners[i]], points[corners[i + 1]], points[corners[i + 2]], tree,
               sight == Sight::Above ? above : anywhere)) {
      seen.insert(seen.end(), &corners[i], &corners[i] + 3);
    }
  }
  return seen;
}

}  // namespace engine
