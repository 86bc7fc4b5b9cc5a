#pragma once

#include <memory>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {

struct Texture;

/// Looks at the scene from its node along +z. The active one with the highest order is drawn last, on top.
class Camera : public Component {
 public:
  float fieldOfView = 28;  // vertical, degrees
  bool keepsWidth = true;  // the field of view holds for the usual window; another sees as much across, or more
  bool isOrthographic = false;
  float orthographicSize = 5;  // half the height
  float nearPlane = 25, farPlane = 90;
  unsigned layers = kWorldLayers;  // draws nodes that share a bit
  int order = 0;
  bool clearsColor = true;
  Color background{0.61f, 0.80f, 0.60f, 1};
  std::shared_ptr<Texture> target;  // draws there, in the size of its picture, and not to the window

  static void Describe(Fields<Camera>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  /// Width by height of what it draws to; the window's unless set.
  float Aspect() const;
  mat4 ViewMatrix() const;
  mat4 ProjectionMatrix() const;
  /// x and y from 0 to 1 from the lower left, z the depth in front of the camera; also for points behind it.
  vec3 WorldToViewport(vec3 point) const;
  vec3 ViewportToWorld(vec3 viewport) const;
  struct Ray {
    vec3 from, direction;
  };
  Ray RayThrough(vec2 viewport) const;
};

/// The one through which the player sees the world now; none while there is no world.
const Camera* WorldCamera();

/// A place to look from. The active one with the highest priority (the latest among equals) leads the scene's main
/// camera; a change of leader blends over `blendTime`. One that never had a target doesn't lead; a target that is
/// destroyed leaves the last pose.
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
  /// Where the targets are, as this camera has noticed so far: both follow equally late, so that it never turns.
  vec3 _followed{0}, _watched{0};
  bool _hasPose = false;
  std::int64_t _frame = -1;  // of the last move

  friend class CameraBrain;
  static inline std::vector<VirtualCamera*> active;  // the latest last
};

/// Sits on the camera that virtual cameras lead.
class CameraBrain : public Component {
 public:
  static constexpr LatePhase kLatePhase = LatePhase::Cameras;
  static void Describe(Fields<CameraBrain>&) {}
  void OnLateUpdate() override;
  /// Goes on as another camera's did up to now: the same picture, and the same blend.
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
