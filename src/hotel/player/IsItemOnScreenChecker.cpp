/*
 * Raises an event when a node comes near the screen or leaves it. Enabled checkers stand in one
 * shared list, and a single handler on the camera event runs them all with matrices computed once.
 * Each checker compares the result with its last state and reports only a change.
 */
#include "hotel/player/IsItemOnScreenChecker.h"

#include <cmath>
#include <vector>

#include "engine/scene/Node.h"
#include "hotel/player/CameraController.h"

namespace game {

namespace {

std::vector<IsItemOnScreenChecker*> all;  // every enabled checker
const engine::Handler<engine::Camera&> checkAll(&IsItemOnScreenChecker::CheckAll);

}  // namespace

IsItemOnScreenChecker::Look::Look(const engine::Camera& camera)
    : view(camera.ViewMatrix()), projection(camera.ProjectionMatrix()) {}

bool IsItemOnScreenChecker::Look::IsNear(engine::vec3 place) const {
  const engine::vec4 seen = projection * (view * engine::vec4(place, 1));
  // A point on the screen has x and y between -w and w. With w = 10, the screen ends at 10 and
  // this test passes up to 30.
  const float edge = 3 * std::abs(seen.w);  // one screen beyond each side; `abs` for points behind the camera
  return std::abs(seen.x) < edge && std::abs(seen.y) < edge;
}

void IsItemOnScreenChecker::OnEnabled() {
  // Only the first checker subscribes, and the last one to go unsubscribes; otherwise every
  // checker would run several times per event.
  if (all.empty()) CameraController::OnCameraPositionChanged.Add(checkAll);
  all.push_back(this);
}

void IsItemOnScreenChecker::OnDisabled() {
  std::erase(all, this);
  if (all.empty()) CameraController::OnCameraPositionChanged.Remove(checkAll);
}

void IsItemOnScreenChecker::CheckAll(engine::Camera& camera) {
  const Look look(camera);
  // a copy, since listeners may disable checkers
  for (IsItemOnScreenChecker* checker : std::vector(all)) checker->Check(camera, look);
}

void IsItemOnScreenChecker::CheckState() {
  if (_lastCamera) CheckState(*_lastCamera);
}

void IsItemOnScreenChecker::CheckState(engine::Camera& camera) { Check(camera, Look(camera)); }

void IsItemOnScreenChecker::Check(engine::Camera& camera, const Look& look) {
  _lastCamera = camera;
  const bool isVisible = look.IsNear(GetNode().Position());
  // The state starts as visible, so a node that is near at the first check raises nothing, and a
  // far one raises false.
  if (isVisible == _isVisible) return;
  _isVisible = isVisible;
  OnVisibleStateChanged.Raise(isVisible);
}

}  // namespace game
