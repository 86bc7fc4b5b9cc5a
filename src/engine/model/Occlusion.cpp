#include "engine/model/Occlusion.h"

#include <algorithm>
#include <array>
#include <limits>
#include <numbers>

namespace engine {

namespace {

constexpr float kReach = 1.6f;
constexpr float kLift = 0.012f;  // starts off the surface, or each point would hide itself
constexpr int kRays = 48;
constexpr float kGroundLight = 0.9f;

struct Ray {
  vec3 from, way;
  vec3 inverse;
};

struct Triangle {
  vec3 corner, toSecond, toThird;
  Bounds bounds;
};

Bounds Nothing() {
  constexpr float kFar = std::numeric_limits<float>::max();
  return {vec3(kFar), vec3(-kFar)};
}

/// A tree of boxes over the triangles.
class TriangleTree {
 public:
  TriangleTree(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners) {
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
      const vec3 a = points[corners[i]], b = points[corners[i + 1]], c = points[corners[i + 2]];
      Bounds bounds{a, a};
      bounds.Include(b);
      bounds.Include(c);
      _triangles.push_back({a, b - a, c - a, bounds});
    }
    if (!_triangles.empty()) Split(0, static_cast<int>(_triangles.size()));
  }

  bool IsHit(const Ray& ray) const {
    std::array<int, 64> waiting;
    int count = 0;
    if (!_boxes.empty()) waiting[count++] = 0;
    while (count > 0) {
      const int index = waiting[--count];
      const Box& box = _boxes[index];
      if (!Meets(box.bounds, ray)) continue;
      if (box.second) {
        waiting[count++] = box.second;
        waiting[count++] = index + 1;
      } else if (std::any_of(&_triangles[box.from], &_triangles[box.from] + (box.to - box.from),
                             [&](const Triangle& triangle) { return Meets(triangle, ray); })) {
        return true;
      }
    }
    return false;
  }

 private:
  struct Box {
    Bounds bounds;
    int from, to;
    int second = 0;  // the other half; the first follows this box
  };

  void Split(int from, int to) {
    Bounds bounds = Nothing(), centers = Nothing();
    for (int i = from; i < to; ++i) {
      bounds.Include(_triangles[i].bounds.min);
      bounds.Include(_triangles[i].bounds.max);
      centers.Include(_triangles[i].bounds.Center());
    }
    const std::size_t self = _boxes.size();
    _boxes.push_back({bounds, from, to});
    if (to - from <= 4) return;
    const vec3 size = centers.Size();
    const int axis = size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
    const int middle = (from + to) / 2;
    std::nth_element(_triangles.begin() + from, _triangles.begin() + middle, _triangles.begin() + to,
                     [axis](const Triangle& a, const Triangle& b) {
                       return a.bounds.min[axis] + a.bounds.max[axis] < b.bounds.min[axis] + b.bounds.max[axis];
                     });
    Split(from, middle);
    _boxes[self].second = static_cast<int>(_boxes.size());
    Split(middle, to);
  }

  static bool Meets(const Bounds& bounds, const Ray& ray) {
    const vec3 a = (bounds.min - ray.from) * ray.inverse, b = (bounds.max - ray.from) * ray.inverse;
    const vec3 low = glm::min(a, b), high = glm::max(a, b);
    return std::max({low.x, low.y, low.z, 0.0f}) <= std::min({high.x, high.y, high.z, kReach});
  }

  static bool Meets(const Triangle& triangle, const Ray& ray) {
    const vec3 across = glm::cross(ray.way, triangle.toThird);
    const float facing = glm::dot(triangle.toSecond, across);
    if (std::abs(facing) < 1e-9f) return false;
    const float inverse = 1 / facing;
    const vec3 start = ray.from - triangle.corner;
    const float u = glm::dot(start, across) * inverse;
    if (u < 0 || u > 1) return false;
    const vec3 along = glm::cross(start, triangle.toSecond);
    const float v = glm::dot(ray.way, along) * inverse;
    const float distance = glm::dot(triangle.toThird, along) * inverse;
    return v >= 0 && u + v <= 1 && distance > 0 && distance < kReach;
  }

  std::vector<Triangle> _triangles;
  std::vector<Box> _boxes;
};

/// Directions about +y, denser towards it, spread evenly: the same for all points, so that shades change softly.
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
    if (tree.IsHit({from, way, 1.0f / way})) continue;
    const bool hitsGround = hasGround && way.y < 0 && from.y < -way.y * kReach;
    open += hitsGround ? kGroundLight : 1;
  }
  return open / kRays;
}

/// Points inside of others take the mean of those that they share a triangle with.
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
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (!inside[i]) openness[i] = Look(points[i], normals[i], tree, hasGround);
  }
  FillInside(openness, inside, corners);
  return openness;
}

}  // namespace engine
