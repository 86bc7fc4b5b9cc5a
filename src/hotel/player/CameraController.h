#pragma once

#include "engine/base/Event.h"
#include "engine/camera/Camera.h"

namespace game {

/// The cameras of a hotel: one follows the character, another takes over while the first is switched off.
class CameraController : public engine::Component {
 public:
  /// After each half metre that the active camera has moved. Outlives the hotels.
  static inline engine::Event<engine::Camera&> OnCameraPositionChanged;

  engine::Ref<engine::Camera> camera, upgradeCamera;
  engine::Ref<engine::VirtualCamera> virtualCamera;

  static void Describe(engine::Fields<CameraController>& fields);

  void Initialize(engine::Node& followTarget);
  /// Keeps the target in the lower half of the picture, so that the house is seen and not the street.
  void SetFollow(engine::Ref<engine::Node> target);
  void DefaultFollower() { SetFollow(_followTarget); }
  void OnLateUpdate() override;

  /// The one that shows the hotel now.
  engine::Camera* Camera() const;

 private:
  void MoveFocus();

  engine::Ref<engine::Node> _followTarget;    // the character
  engine::Ref<engine::Node> _target, _focus;  // what is followed now, and the place before it that the camera looks at
  engine::vec3 _cameraLastPosition{0};
};

}  // namespace game
