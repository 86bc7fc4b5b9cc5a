#include "hotel/player/IsItemOnScreenChecker.h"

#include "engine/scene/Node.h"
#include "hotel/player/CameraController.h"

namespace game {

void IsItemOnScreenChecker::OnEnabled() {
  CameraController::OnCameraPositionChanged.Add(this, &IsItemOnScreenChecker::CameraController_OnCameraPositionChanged);
}

void IsItemOnScreenChecker::OnDisabled() {
  CameraController::OnCameraPositionChanged.Remove(this,
                                                   &IsItemOnScreenChecker::CameraController_OnCameraPositionChanged);
}

void IsItemOnScreenChecker::CheckState() {
  if (_lastCamera) CheckState(*_lastCamera);
}

void IsItemOnScreenChecker::CheckState(engine::Camera& camera) {
  _lastCamera = camera;
  const engine::vec3 place = camera.WorldToViewport(GetNode().Position());
  const bool isVisible = place.x > -1 && place.x < 2 && place.y > -1 && place.y < 2;
  if (isVisible == _isVisible) return;
  _isVisible = isVisible;
  OnVisibleStateChanged.Raise(isVisible);
}

}  // namespace game
