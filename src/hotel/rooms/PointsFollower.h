#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

/// A car that drives along a row of points, from the last towards the first, and stops at one of them.
class PointsFollower : public engine::Component {
 public:
  using Points = std::vector<engine::Ref<engine::Node>>;

  engine::Event<> OnPointReached;  // at its target, not at points on the way

  static void Describe(engine::Fields<PointsFollower>&) {}
  void OnUpdate() override;

  /// A car that stands on a point drives to the next one; from anywhere else it drives to the end of the row first.
  void UpdatePath(const Points& path, int targetPointIndex, float speed, float rotationSpeed);
  bool IsMoving() const { return _nextIndex >= 0; }
  static bool IsOn(const engine::Node& car, const engine::Node& point);

 private:
  void HeadFor(int index);
  void Turn(float delta);

  Points _pathPoint;
  int _targetIndex = 0;
  int _nextIndex = -1;  // what it drives to; -1 while it stands
  float _speed = 0, _rotationSpeed = 0;
  engine::vec3 _movementDirection{0};
};

}  // namespace game
