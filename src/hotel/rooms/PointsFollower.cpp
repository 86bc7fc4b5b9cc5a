#include "hotel/rooms/PointsFollower.h"

#include "engine/App.h"

namespace game {

namespace {

constexpr float kStoppingDistance = 0.25f;
constexpr float kRotationDistance = 2;  // degrees left at which a turn is complete

}  // namespace

/// Allows for rounding errors in the positions of parent nodes: they must not send a car back to the end of the row.
bool PointsFollower::IsOn(const engine::Node& car, const engine::Node& point) {
  return glm::distance(car.Position(), point.Position()) < 0.001f;
}

void PointsFollower::UpdatePath(const Points& path, int targetPointIndex, float speed, float rotationSpeed) {
  _pathPoint = path;
  _targetIndex = targetPointIndex;
  _speed = speed;
  _rotationSpeed = rotationSpeed;
  if (IsMoving()) return;
  int next = static_cast<int>(std::ssize(path)) - 1;
  for (int i = 1; i < std::ssize(path); ++i) {
    if (IsOn(GetNode(), *path[i])) next = i - 1;
  }
  HeadFor(next);
}

void PointsFollower::HeadFor(int index) {
  _nextIndex = index;
  const engine::vec3 way = _pathPoint[index]->Position() - GetNode().Position();
  _movementDirection = glm::length(way) > 0 ? glm::normalize(way) : engine::vec3(0);
}

void PointsFollower::OnUpdate() {
  if (!IsMoving()) return;
  engine::Node& car = GetNode();
  const float delta = engine::App::Get().time.delta;
  car.SetPosition(car.Position() + _movementDirection * _speed * delta);
  const engine::vec3 point = _pathPoint[_nextIndex]->Position();
  const engine::vec3 passed = car.Position() - point;
  if (glm::length(passed) <= kStoppingDistance || glm::dot(passed, _movementDirection) > 0) {
    car.SetPosition(point);
    if (_nextIndex <= _targetIndex) {
      _nextIndex = -1;
      return OnPointReached.Raise();
    }
    HeadFor(_nextIndex - 1);
  }
  Turn(delta);
}

/// Only ever raises the yaw: a car whose yaw is above that of its point keeps it.
void PointsFollower::Turn(float delta) {
  engine::vec3 angles = engine::ToEuler(GetNode().Rotation());
  const float wanted = engine::ToEuler(_pathPoint[_nextIndex]->Rotation()).y;
  const float difference = wanted - angles.y;
  if (difference <= kRotationDistance) return;
  angles.y += difference * _rotationSpeed * delta;
  if (wanted - angles.y <= kRotationDistance) angles.y = wanted;
  GetNode().SetRotation(engine::FromEuler(angles));
}

}  // namespace game
