#include "hotel/player/CameraController.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace game {

namespace {

constexpr float kPrecisionSquare = 0.25f;
// looking at this z, the camera shows the lobby from its doors to the first rooms
constexpr float kLobbyMiddle = 9.8f;
constexpr float kLeastAhead = 0.8f, kMostAhead = 4.6f;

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
  LookAhead(followTarget.Position().z);
  if (const engine::Camera* active = Camera()) _cameraLastPosition = active->GetNode().Position();
}

void CameraController::SetFollow(engine::Ref<engine::Node> target) {
  virtualCamera->follow = target;
  virtualCamera->lookAt = target;
}

void CameraController::LookAhead(float z) {
  const float ahead = std::clamp(kLobbyMiddle - z, kLeastAhead, kMostAhead);
  virtualCamera->followOffset.z += ahead - virtualCamera->lookAtOffset.z;
  virtualCamera->lookAtOffset.z = ahead;
}

void CameraController::OnLateUpdate() {
  // Follows the camera's own smoothed position, not the character's, so that the look-ahead is as smooth.
  if (virtualCamera) LookAhead(virtualCamera->GetNode().Position().z - virtualCamera->followOffset.z);
  engine::Camera* active = Camera();
  if (!active) return;
  const engine::vec3 place = active->GetNode().Position();
  const engine::vec3 way = place - _cameraLastPosition;
  if (glm::dot(way, way) < kPrecisionSquare) return;
  OnCameraPositionChanged.Raise(*active);
  _cameraLastPosition = place;
}

}  // namespace game
