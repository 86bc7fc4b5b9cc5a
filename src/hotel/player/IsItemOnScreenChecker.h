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
  /// Uses the camera of the last check; does nothing before the first.
  void CheckState();
  void CheckState(engine::Camera& camera);
  /// Runs the check of every enabled checker.
  static void CheckAll(engine::Camera& camera);

 private:
  /// A camera's matrices, computed once for all checkers.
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
