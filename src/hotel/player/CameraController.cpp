#include "hotel/player/CameraController.h"

#include "engine/scene/Node.h"

namespace game {

namespace {

constexpr float kPrecisionSquare = 0.25f;

}  // namespace

void CameraController::Describe(engine::Fields<CameraController>& fields) {
  fields.Add<&CameraController::camera>("camera")
      .Add<&CameraController::upgradeCamera>("upgradeCamera")
      .Add<&CameraController::virtualCamera>("virtualCamera");
}

engine::Camera* CameraController::Camera() const {
  return camera && camera->GetNode().IsActive() ? camera.Get() : upgradeCamera.Get();
}

void CameraController::Initialize(engine::Node& followTarget) {
  _followTarget = followTarget;
  DefaultFollower();
  if (const engine::Camera* active = Camera()) _cameraLastPosition = active->GetNode().Position();
}

void CameraController::SetFollow(engine::Ref<engine::Node> target) {
  virtualCamera->follow = target;
  virtualCamera->lookAt = target;
}

void CameraController::OnLateUpdate() {
  engine::Camera* active = Camera();
  if (!active) return;
  const engine::vec3 place = active->GetNode().Position();
  const engine::vec3 way = place - _cameraLastPosition;
  if (glm::dot(way, way) < kPrecisionSquare) return;
  OnCameraPositionChanged.Raise(*active);
  _cameraLastPosition = place;
}

}  // namespace game
