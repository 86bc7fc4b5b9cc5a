#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/physics/Volume.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace engine {

/// What a navigation mesh is made from: floors at one height, and what stands on them.
struct NavGround {
  std::vector<Volume> floors;
  std::vector<Volume> obstacles;
  float height = 0;
};

/// Where somebody of usual width can walk. Throws when it can't be built.
class NavMesh {
 public:
  /// How near to a wall the middle of a person gets.
  static constexpr float kPersonRadius = 0.35f;

  explicit NavMesh(const NavGround& ground);
  ~NavMesh();

  struct Way {
    std::vector<vec3> corners;  // with both ends; empty when there is none
    bool reachesEnd = false;
  };
  Way FindWay(vec3 from, vec3 to) const;
  std::optional<vec3> FindNear(vec3 point, float distance) const;
  /// For others that walk on it: comparisons in bench/.
  dtNavMesh& Bare() const { return *_mesh; }

 private:
  struct Place {
    unsigned polygon = 0;  // none: nothing near
    vec3 point{0};
  };
  Place Nearest(vec3 point, float distance) const;

  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> _mesh;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
  float _height;
};

}  // namespace engine
