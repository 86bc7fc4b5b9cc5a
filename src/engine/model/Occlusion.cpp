#include "engine/model/Occlusion.h"

#include <array>
#include <map>

#include "engine/model/TriangleTree.h"

namespace engine {

namespace {

constexpr float kLift = 0.012f;  // rays start this far off the surface, or each point would hide itself
constexpr int kRays = 48;
constexpr float kGroundLight = 0.9f;

/// Directions in the hemisphere around +y, weighted by the cosine. All points use the same ones, so that shades change
/// softly.
std::array<vec3, kRays> MakeDirections() {
  std::array<vec3, kRays> directions;
  for (int i = 0; i < kRays; ++i) {
    const float part = (static_cast<float>(i) + 0.5f) / kRays;
    const float angle = static_cast<float>(i) * 2.39996323f;  // the golden angle
    const float radius = std::sqrt(part);
    directions[i] = {radius * std::cos(angle), std::sqrt(1 - part), radius * std::sin(angle)};
  }
  return directions;
}

float Look(vec3 point, vec3 normal, const TriangleTree& tree, bool hasGround) {
  static const std::array<vec3, kRays> directions = MakeDirections();
  const vec3 aside = glm::normalize(std::abs(normal.y) < 0.9f ? glm::cross(normal, kUp) : glm::cross(normal, kRight));
  const glm::mat3 turn{aside, normal, glm::cross(aside, normal)};
  const vec3 from = point + normal * kLift;
  float open = 0;
  for (const vec3 direction : directions) {
    const vec3 way = turn * direction;
    if (tree.IsHit(from, way)) continue;
    const bool hitsGround = hasGround && way.y < 0 && from.y < -way.y * TriangleTree::kReach;
    open += hitsGround ? kGroundLight : 1;
  }
  return open / kRays;
}

/// Points inside other shapes take the mean of the points that they share a triangle with.
void FillInside(std::vector<float>& openness, std::vector<bool> inside, const std::vector<std::uint32_t>& corners) {
  for (int round = 0; round < 3; ++round) {
    std::vector<float> sum(openness.size());
    std::vector<int> count(openness.size());
    for (std::size_t i = 0; i < corners.size(); i += 3) {
      for (int a = 0; a < 3; ++a) {
        for (int b = 0; b < 3; ++b) {
          const std::uint32_t to = corners[i + a], from = corners[i + b];
          if (!inside[to] || inside[from]) continue;
          sum[to] += openness[from];
          ++count[to];
        }
      }
    }
    for (std::size_t i = 0; i < openness.size(); ++i) {
      if (!count[i]) continue;
      openness[i] = sum[i] / static_cast<float>(count[i]);
      inside[i] = false;
    }
  }
}

}  // namespace

std::vector<float> FindOpenness(const std::vector<vec3>& points, const std::vector<vec3>& normals,
                                const std::vector<std::uint32_t>& corners, const std::vector<bool>& inside,
                                bool hasGround) {
  const TriangleTree tree(points, corners);
  std::vector<float> openness(points.size(), 0.5f);
  std::map<std::array<float, 6>, float> known;  // by position and normal: many points occur more than once
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (inside[i]) continue;
    const vec3 at = points[i], normal = normals[i];
    const auto [look, isNew] = known.try_emplace({at.x, at.y, at.z, normal.x, normal.y, normal.z});
    if (isNew) look->second = Look(at, normal, tree, hasGround);
    openness[i] = look->second;
  }
  FillInside(openness, inside, corners);
  return openness;
}

}  // namespace engine
