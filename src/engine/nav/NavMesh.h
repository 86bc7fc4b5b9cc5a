#pragma once

#include <compare>
#include <map>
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
  friend bool operator==(const NavGround&, const NavGround&) = default;
};

/// Which tile of the floor, counted from the middle of the world.
struct NavPlace {
  int x = 0, z = 0;
  friend auto operator<=>(const NavPlace&, const NavPlace&) = default;
};

/// The mesh of one square piece of the floor.
struct NavTile {
  NavPlace place;
  std::unique_ptr<unsigned char, void (*)(void*)> data;  // null where nobody can walk
  int size = 0;
};

/// Where somebody of usual width can walk. It is made of tiles, so that a new wall changes only a few of them.
class NavMesh {
 public:
  /// How near to a wall the middle of a person gets.
  static constexpr float kPersonRadius = 0.35f;

  NavMesh();
  /// Builds the whole ground at once.
  explicit NavMesh(const NavGround& ground);
  ~NavMesh();

  using Changes = std::vector<std::pair<NavPlace, NavGround>>;
  /// The tiles whose ground has changed since the last call, each with the floors and obstacles in and around it. The
  /// caller builds them, on any thread, and puts them into the mesh.
  Changes Compare(const NavGround& ground);
  /// Throws when it can't be built.
  static NavTile Build(NavPlace place, const NavGround& ground);
  void Put(NavTile tile);
  static Bounds AreaOf(NavPlace place);
  bool IsEmpty() const { return _count == 0; }

  struct Way {
    std::vector<vec3> corners;  // including both ends; empty when there is no way
    bool reachesEnd = false;
  };
  Way FindWay(vec3 from, vec3 to) const;
  std::optional<vec3> FindNear(vec3 point, float distance) const;
  /// For bench/, where another crowd walks on the same mesh.
  dtNavMesh& Native() const { return *_mesh; }

 private:
  struct Place {
    unsigned polygon = 0;  // 0: none is near
    vec3 point{0};
  };
  Place Nearest(vec3 point, float distance) const;
  /// Removes needless corners: the edges of tiles bend ways that could be straight.
  void Straighten(std::vector<vec3>& corners, std::vector<unsigned>& polygons) const;

  std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> _mesh;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> _query;
  std::map<NavPlace, NavGround> _compared;
  int _count = 0;  // of tiles with somewhere to walk
  float _height = 0;
};

}  // namespace engine
