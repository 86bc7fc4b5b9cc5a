#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/model/Shapes.h"

namespace engine {

/// The space inside a closed convex shape: what lies in it is never seen.
class Solid {
 public:
  /// None for flat, open and concave shapes.
  static std::optional<Solid> Of(const Geometry& shape, const mat4& place);

  bool Contains(vec3 point) const;

 private:
  struct Side {
    vec3 normal;
    float distance;
  };
  Bounds _bounds;
  std::vector<Side> _sides;
};

}  // namespace engine
