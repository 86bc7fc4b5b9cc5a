#pragma once

#include "engine/base/Event.h"
#include "engine/camera/Camera.h"

namespace game {

/// The cameras of a hotel: one follows the character, another takes over while the first is switched off.
class CameraController : public engine::Component {
 public:
  /// Raised after each half metre that the active camera has moved. All hotels share this event.
  static inline engine::Event<engine::Camera&> OnCameraPositionChanged;

  engine::Ref<engine::Camera> camera, upgradeCamera;
  engine::Ref<engine::VirtualCamera> virtualCamera;

  static void Describe(engine::Fields<CameraController>& fields);

  void Initialize(engine::Node& followTarget);
  void SetFollow(engine::Ref<engine::Node> target);
  void DefaultFollower() { SetFollow(_followTarget); }
  void OnLateUpdate() override;

  /// The camera that shows the hotel now.
  engine::Camera* Camera() const;

 private:
  /// Near the street, keeps the character in the lower half of the picture, so that the house is seen, not the street.
  void LookAhead(float z);

  engine::Ref<engine::Node> _followTarget;
  engine::vec3 _cameraLastPosition{0};
};

}  // namespace game
