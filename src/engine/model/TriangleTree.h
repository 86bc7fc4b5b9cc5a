#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A tree of bounding boxes over triangles, which finds out quickly whether a ray hits one.
class TriangleTree {
 public:
  static constexpr float kReach = 1.6f;  // metres

  /// `corners` has three indices into `points` for each triangle.
  TriangleTree(const std::vector<vec3>& points, const std::vector<std::uint32_t>& corners);

  /// Whether any triangle lies in this direction within reach.
  bool IsHit(vec3 from, vec3 way) const;

 private:
  struct Triangle {
    vec3 corner, toSecond, toThird;
    Bounds bounds;
  };
  struct Box {
    Bounds bounds;
    int from, to;
    int second = 0;  // index of its second half, 0 in a leaf; the first half is the next box
  };
  struct Ray;

  void Split(int from, int to);
  static bool Meets(const Bounds& bounds, const Ray& ray);
  static bool Meets(const Triangle& triangle, const Ray& ray);

  std::vector<Triangle> _triangles;
  std::vector<Box> _boxes;
  mutable int _lastHit = 0;  // the next ray is likely to meet it, too
};

}  // namespace engine
