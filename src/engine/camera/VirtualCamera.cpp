/*
 * Moves virtual cameras after their targets and lets each brain blend its node and `Camera`
 * towards the leading one. Both run in the same late phase, so the brain updates its leader
 * itself, and `_frame` keeps that pose from being damped twice in a frame. The list `active` spans
 * scenes; `FindLeader` picks out those of its own.
 */
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/scene/Scene.h"

namespace engine {

namespace {

/// The fraction of the remaining distance to close in a frame of `delta` seconds, so that the camera moves alike at any
/// frame rate.
float ShareOf(float seconds, float delta) { return seconds > 0 ? 1 - std::exp(-3 * delta / seconds) : 1; }

}  // namespace

void VirtualCamera::Describe(Fields<VirtualCamera>& fields) {
  fields.Add<&VirtualCamera::follow>("follow").Add<&VirtualCamera::lookAt>("lookAt");
  fields.Add<&VirtualCamera::followOffset>("followOffset").Add<&VirtualCamera::lookAtOffset>("lookAtOffset");
  fields.Add<&VirtualCamera::damping>("damping").Add<&VirtualCamera::blendTime>("blendTime");
  fields.Add<&VirtualCamera::priority>("priority").Add<&VirtualCamera::fieldOfView>("fieldOfView");
}

void VirtualCamera::OnEnabled() {
  _hasPose = false;
  active.push_back(this);
}

void VirtualCamera::OnDisabled() { std::erase(active, this); }

void VirtualCamera::Snap() {
  // Clearing both makes the update run even if it already did in this frame, and with a share of
  // 1.
  _hasPose = false;
  _frame = -1;
  OnLateUpdate();
}

void VirtualCamera::OnLateUpdate() {
  const FrameTime& time = App::Get().time;
  if (std::exchange(_frame, time.frame) == time.frame) return;  // done already: the brain calls this, too
  const float share = _hasPose ? ShareOf(damping, time.delta) : 1;
  // A destroyed target reads as null, so the node stays where it was.
  if (follow) {
    _followed = glm::mix(_followed, follow->Position(), share);
    GetNode().SetPosition(_followed + followOffset);
  }
  if (lookAt) {
    _watched = glm::mix(_watched, lookAt->Position(), share);
    GetNode().LookAt(_watched + lookAtOffset);
  }
  _hasPose = true;
}

// --- CameraBrain ---

VirtualCamera* CameraBrain::FindLeader() const {
  VirtualCamera* best = nullptr;
  for (VirtualCamera* camera : VirtualCamera::active) {
    const bool isCandidate = camera->HadTarget() && &camera->GetScene() == &GetScene();
    // Equal priority goes to the one enabled last, hence >=.
    if (isCandidate && (!best || camera->priority >= best->priority)) best = camera;
  }
  return best;
}

void CameraBrain::TakeOver(const CameraBrain& other) {
  // The pose is copied as well as the blend, since a change of leader starts its blend from the
  // node's pose.
  GetNode().SetPosition(other.GetNode().Position());
  GetNode().SetRotation(other.GetNode().Rotation());
  GetNode().Need<Camera>().fieldOfView = other.GetNode().Need<Camera>().fieldOfView;
  _leader = other._leader;
  _fromPosition = other._fromPosition;
  _fromRotation = other._fromRotation;
  _fromFieldOfView = other._fromFieldOfView;
  _blend = other._blend;
}

void CameraBrain::CutBlend() {
  _blend = 1;
  // An id of 0 makes the next update treat its leader as the first, without a blend.
  _leader = nullptr;
}

void CameraBrain::OnLateUpdate() {
  VirtualCamera* leader = FindLeader();
  if (!leader) return;
  Node& node = GetNode();
  Camera& camera = node.Need<Camera>();
  if (_leader != leader) {
    // A destroyed leader keeps its id, so its successor still blends in.
    const bool isFirst = _leader.Id() == 0;
    _leader = leader;
    _blend = isFirst || leader->blendTime <= 0 ? 1 : 0;
    // Taken from the node, so a change in mid-blend goes on from the pose now shown.
    _fromPosition = node.Position();
    _fromRotation = node.Rotation();
    _fromFieldOfView = camera.fieldOfView;
  }
  leader->OnLateUpdate();
  if (_blend < 1) _blend = std::min(_blend + App::Get().time.delta / leader->blendTime, 1.0f);
  // Eases in and out: 0.25 gives 0.16, 0.5 gives 0.5 and 1 gives 1.
  const float share = _blend * _blend * (3 - 2 * _blend);
  node.SetPosition(glm::mix(_fromPosition, leader->GetNode().Position(), share));
  node.SetRotation(glm::slerp(_fromRotation, leader->GetNode().Rotation(), share));
  camera.fieldOfView = glm::mix(_fromFieldOfView, leader->fieldOfView, share);
}

}  // namespace engine
