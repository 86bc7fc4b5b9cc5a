#include "hotel/player/CameraController.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace game {

namespace {

constexpr float kPrecisionSquare = 0.25f;
constexpr float kLobbyMiddle = 9.8f;  // looking here, the camera sees the lobby from its doors to the first rooms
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
  if (const engine::Camera* active = Camera()) _cameraLastPosition = active->GetNode().Position();
}

void CameraController::SetFollow(engine::Ref<engine::Node> target) {
  if (!_focus) _focus = GetNode().CreateChild("Focus");
  _target = target;
  MoveFocus();
  virtualCamera->follow = _focus;
  virtualCamera->lookAt = _focus;
}

void CameraController::MoveFocus() {
  if (!_target || !_focus) return;
  const engine::vec3 place = _target->Position();
  _focus->SetPosition(place + engine::kForward * std::clamp(kLobbyMiddle - place.z, kLeastAhead, kMostAhead));
}

void CameraController::OnLateUpdate() {
  MoveFocus();
  engine::Camera* active = Camera();
  if (!active) return;
  const engine::vec3 place = active->GetNode().Position();
  const engine::vec3 way = place - _cameraLastPosition;
  if (glm::dot(way, way) < kPrecisionSquare) return;
  OnCameraPositionChanged.Raise(*active);
  _cameraLastPosition = place;
}

}  // namespace game
