#pragma once

#include <functional>

#include "engine/camera/Camera.h"

namespace game {
class Touch2DEvent;

/// Anything that reacts to taps in a world above the hotels.
class MapClickableItem : public engine::Component {};

/// Looks down at an angle on a world above the hotels, and handles the player's touches there.
class WorldCamera : public engine::Component {
 public:
  engine::Ref<engine::Camera> mapCamera;
  bool isHeld = false;  // the player can't move it

  static void Describe(engine::Fields<WorldCamera>& fields) { fields.Add<&WorldCamera::mapCamera>("mapCamera"); }
  void OnDisabled() override { Deinitialize(); }

  /// Fits itself to the screen, and listens to touches from now on.
  void Initialize(std::function<void(MapClickableItem&)> onTap);
  void Deinitialize();
  /// The point of the interface that lies over a place of this world.
  engine::vec3 OnInterface(engine::vec3 place) const;

 protected:
  static constexpr float kAuthoredAspect = 1242.0f / 2688;

  virtual void Fit() = 0;
  virtual void OnTouchDown(const Touch2DEvent&) = 0;
  virtual void OnTouchMove(const Touch2DEvent&) = 0;
  virtual void OnTouchUp(const Touch2DEvent&) = 0;
  virtual void OnItemTapped() {}
  /// The place on the ground that a finger points to; none above the horizon.
  std::optional<engine::vec3> GroundAt(const Touch2DEvent& touch) const;

 private:
  void TouchDown(const Touch2DEvent& touch) {
    if (!isHeld) OnTouchDown(touch);
  }
  void TouchMove(const Touch2DEvent& touch) {
    if (!isHeld) OnTouchMove(touch);
  }
  void TouchUp(const Touch2DEvent& touch) { OnTouchUp(touch); }
  void Tap(const Touch2DEvent& touch);

  std::function<void(MapClickableItem&)> _onTap;
};

}  // namespace game
