#pragma once

#include "engine/base/Event.h"
#include "engine/camera/Camera.h"

namespace game {

/// Tells when its node comes near the screen, and when it leaves: one screen of margin on every side.
class IsItemOnScreenChecker : public engine::Component {
 public:
  engine::Event<bool> OnVisibleStateChanged;

  void OnEnabled() override;
  void OnDisabled() override;

  bool IsVisible() const { return _isVisible; }
  /// With the camera of the last time; nothing before the first.
  void CheckState();
  void CheckState(engine::Camera& camera);
  /// Those that are switched on.
  static void CheckAll(engine::Camera& camera);

 private:
  /// What a camera makes of places: to be found once for all of them.
  struct Look {
    explicit Look(const engine::Camera& camera);
    bool IsNear(engine::vec3 place) const;
    engine::mat4 view, projection;
  };
  void Check(engine::Camera& camera, const Look& look);

  engine::Ref<engine::Camera> _lastCamera;
  bool _isVisible = true;
};

}  // namespace game
