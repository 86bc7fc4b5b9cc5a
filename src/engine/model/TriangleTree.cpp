/*
 * Sorts triangles into nested boxes, so that a ray is tested only against those near its path.
 * `Split` reorders `_triangles` in place, so that each box covers a run of them, and writes the
 * boxes depth first. `IsHit` walks them with a stack of its own and stops at the first hit it
 * finds, not the nearest. It stores that hit in `_lastHit` although it is const, so one tree
 * mustn't be asked from several threads at once.
 */
#include "engine/model/TriangleTree.h"

#include <algorithm>
#include <array>

namespace engine {

struct TriangleTree::Ray {
  vec3 from, way;
  vec3 inverse;
};

bool TriangleTree::Meets(const Bounds& bounds, const Ray& ray) {
  // Where the ray passes each pair of planes, counted in lengths of `way`; so `kReach` is in
  // metres only if `way` has length 1.
  const vec3 a = (bounds.min - ray.from) * ray.inverse, b = (bounds.max - ray.from) * ray.inverse;
  const vec3 low = glm::min(a, b), high = glm::max(a, b);
  return std::max({low.x, low.y, low.z, 0.0f}) <= std::min({high.x, high.y, high.z, kReach});
}

bool TriangleTree::Meets(const Triangle& triangle, const Ray& ray) {
  const vec3 across = glm::cross(ray.way, triangle.toThird);
  const float facing = glm::dot(triangle.toSecond, across);
  if (std::abs(facing) < 1e-9f) return false;
  const float inverse = 1 / facing;
  const vec3 start = ray.from - triangle.corner;
  // u and v are the shares of the second and third corner at the meeting point; inside the
  // triangle both are at least 0 and their sum is at most 1.
  const float u = glm::dot(start, across) * inverse;
  if (u < 0 || u > 1) return false;
  const vec3 along = glm::cross(start, triangle.toSecond);
  const float v = glm::dot(ray.way, along) * inverse;
  const float distance = glm::dot(triangle.toThird, along) * inverse;
  return v >= 0 && u + v <= 1 && distance > 0 && distance < kReach;
}

TriangleTree::TriangleTree(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners) {
  for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
    const vec3 a = points[corners[i]], b = points[corners[i + 1]], c = points[corners[i + 2]];
    Bounds bounds{a, a};
    bounds.Include(b);
    bounds.Include(c);
    _triangles.push_back({a, b - a, c - a, bounds});
  }
  if (!_triangles.empty()) Split(0, static_cast<int>(_triangles.size()));
}

bool TriangleTree::IsHit(vec3 from, vec3 way) const {
  if (_triangles.empty()) return false;
  const Ray ray{from, way, 1.0f / way};
  if (Meets(_triangles[_lastHit], ray)) return true;
  std::array<int, 64> waiting;
  int count = 0;
  waiting[count++] = 0;
  while (count > 0) {
    const int index = waiting[--count];
    const Box& box = _boxes[index];
    if (!Meets(box.bounds, ray)) continue;
    // Box 0 is the root and never a second half, so 0 is free to mark a leaf.
    if (box.second) {
      waiting[count++] = box.second;
      waiting[count++] = index + 1;
      continue;
    }
    for (int i = box.from; i < box.to; ++i) {
      if (!Meets(_triangles[i], ray)) continue;
      _lastHit = i;
      return true;
    }
  }
  return false;
}

void TriangleTree::Split(int from, int to) {
  Bounds bounds = Bounds::Nothing(), centers = Bounds::Nothing();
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
  // Known only now that the first half has added all its boxes. Uses the index, because a
  // reference would be lost when `_boxes` grows.
  _boxes[self].second = static_cast<int>(_boxes.size());
  Split(middle, to);
}

}  // namespace engine
