#pragma once

#include <memory>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {

struct Texture;

/// Looks at the scene from its node along +z. Cameras are drawn by rising `order`, later ones on top.
class Camera : public Component {
 public:
  float fieldOfView = 28;  // vertical, degrees
  bool keepsWidth = true;  // `fieldOfView` is for a window of the usual shape; others show at least the same width
  bool isOrthographic = false;
  float orthographicSize = 5;  // half the height of the view, in metres
  float nearPlane = 25, farPlane = 90;
  unsigned layers = kWorldLayers;  // draws nodes that share a bit
  int order = 0;
  bool clearsColor = true;
  Color background{0.61f, 0.80f, 0.60f, 1};
  std::shared_ptr<Texture> target;  // draws to this texture, in its size, and not to the window

  static void Describe(Fields<Camera>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  /// Width divided by height of `target`, or of the window without one.
  float Aspect() const;
  mat4 ViewMatrix() const;
  mat4 ProjectionMatrix() const;
  /// x and y from 0 to 1 from the lower left, z the depth in front of the camera, negative behind it.
  vec3 WorldToViewport(vec3 point) const;
  vec3 ViewportToWorld(vec3 viewport) const;
  struct Ray {
    vec3 from, direction;
  };
  Ray RayThrough(vec2 viewport) const;
};

/// The camera through which the player sees the world now; null while there is none.
const Camera* WorldCamera();

/// A pose for the cameras of its scene that have a `CameraBrain`. They follow the active virtual camera with the
/// highest priority (the latest among equals). When that changes, they move to the new pose within `blendTime` seconds.
/// A virtual camera that never had a target is ignored; when its target is destroyed, it keeps its last pose.
class VirtualCamera : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Cameras;

  Ref<Node> follow;
  Ref<Node> lookAt;
  vec3 followOffset{0, 32, -28.8f};
  vec3 lookAtOffset{0};
  float damping = 0.15f;  // seconds to close most of the distance; 0 sticks to the target
  float blendTime = 0.6f;
  int priority = 0;
  float fieldOfView = 28;

  static void Describe(Fields<VirtualCamera>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  /// Goes to its targets at once, without damping.
  void Snap();
  bool HadTarget() const { return follow.Id() != 0 || lookAt.Id() != 0; }

 private:
  /// Damped positions of the targets: both lag behind equally, so that a camera that follows what it looks at never
  /// turns.
  vec3 _followed{0}, _watched{0};
  bool _hasPose = false;
  std::int64_t _frame = -1;  // in which the camera last moved

  friend class CameraBrain;
  static inline std::vector<VirtualCamera*> active;  // in the order in which they were enabled
};

/// Moves the camera on its node to the pose of the leading virtual camera.
class CameraBrain : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Cameras;
  static void Describe(Fields<CameraBrain>&) {}
  void OnLateUpdate() override;
  /// Takes over the pose and the running blend of another camera, so that the picture doesn't jump.
  void TakeOver(const CameraBrain& other);
  /// Drops a running blend: the next pose is taken at once.
  void CutBlend();

 private:
  VirtualCamera* FindLeader() const;

  Ref<VirtualCamera> _leader;
  vec3 _fromPosition{0};
  quat _fromRotation{1, 0, 0, 0};
  float _fromFieldOfView = 28;
  float _blend = 1;
};

void RegisterCameraTypes();

}  // namespace engine
