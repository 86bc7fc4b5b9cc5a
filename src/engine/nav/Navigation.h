#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {

/// A rectangle of floor that people may walk on, centred on its node; solid colliders are cut out of it.
class WalkableFloor : public Component {
 public:
  vec2 size{10, 10};  // x, z
  static void Describe(Fields<WalkableFloor>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
};

enum class PathState { None, Pending, Complete, Partial, Invalid };

/// Walks its node along the navigation mesh. Agents pass through each other.
class NavAgent : public Component {
 public:
  float speed = 4;
  float acceleration = 20;
  float turningSpeed = 720;  // degrees a second
  /// The distance at which the agent counts as arrived. It still walks on to the end of its path.
  float stoppingDistance = 0.1f;
  bool turnsNode = true;

  static void Describe(Fields<NavAgent>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  /// The path is pending until the next navigation phase at least, even when the agent already stands there.
  void SetDestination(vec3 point);
  /// Puts the agent somewhere at once and drops its path.
  void Warp(vec3 point);
  void Stop();

  vec3 Destination() const { return _destination; }
  vec3 Velocity() const { return _velocity; }
  PathState Path() const { return _path; }
  /// Whether the agent is within the stopping distance of the end of a complete path, or has no destination. Never
  /// while the path is pending.
  bool HasArrived() const {
    return (_path == PathState::Complete || _path == PathState::None) && _remaining <= stoppingDistance;
  }

 private:
  friend class Navigation;
  bool IsUnderWay() const { return _nextCorner < _corners.size(); }
  void TakeWay(std::vector<vec3> corners, PathState state);
  /// Whether the rest of its way leads through this area, or close by.
  bool WalksInto(const Bounds& area) const;
  void Walk(float delta);

  vec3 _destination{0}, _velocity{0};
  PathState _path = PathState::None;
  float _pace = 0;
  float _remaining = 0;
  std::vector<vec3> _corners;
  std::size_t _nextCorner = 0;
};

/// The navigation mesh of what is loaded now, and everybody who walks on it.
class Navigation {
 public:
  Navigation();
  ~Navigation();

  /// Updates the mesh to the walkable floors (all at one height) and solid colliders of the next navigation phase. Only
  /// the parts that have changed are built, on worker threads; agents whose path leads there then look for a new one.
  /// Overlapping calls are allowed; those before the same phase count as one. Ends a fixed number of frames later, or
  /// in real time when the mesh is ready, if that takes longer.
  Task<> Rebuild();
  void Step(float delta);

  /// The nearest walkable point within a distance, if there is one.
  std::optional<vec3> FindNear(vec3 point, float distance) const;
  /// The corners of a way, with both ends; empty when there is none.
  std::vector<vec3> FindPath(vec3 from, vec3 to) const;

 private:
  friend class NavAgent;
  friend class WalkableFloor;
  void StartNewJob();
  void TakeFinishedTiles();
  void FindWay(NavAgent& agent) const;

  struct Data;
  std::unique_ptr<Data> _data;
};

void RegisterNavigationTypes();

}  // namespace engine
