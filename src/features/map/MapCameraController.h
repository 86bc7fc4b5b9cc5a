#pragma once

#include "hotel/worlds/WorldCamera.h"

namespace game::map {

/// Lets the player drag the map and tap on what stands there. The camera looks down at an angle, and stays over the
/// map.
class MapCameraController : public WorldCamera {
 public:
  engine::Ref<engine::Node> borderTopLeft, borderBottomRight;
  float inertia = 0.25f;  // seconds to close most of the distance

  static void Describe(engine::Fields<MapCameraController>& fields);
  void OnLateUpdate() override;

  /// Glides there as after a drag.
  void GlideTo(const engine::Node& target) { _targetPosition = PlaceFor(target); }
  /// Glides until the target stands in the upper part of the screen, even past the border; `GlideBack` returns inside
  /// it.
  void ShowInUpperPart(const engine::Node& target);
  void GlideBack() { _targetPosition = CheckBorders(GetNode().Position()); }
  /// A negative `zoomDistance` zooms in.
  void ZoomCameraToTarget(const engine::Node& target, float zoomDistance, std::function<void()> complete = {});
  void ResetCamera(bool immediate, std::function<void()> onComplete = {});
  /// `seenPart` is the share of the usual width that is visible: a camera that is zoomed in may go further, up to the
  /// same edges.
  engine::vec3 CheckBorders(engine::vec3 place, float seenPart = 1) const;

 private:
  void Fit() override;
  engine::vec3 PlaceFor(const engine::Node& target, float seenPart = 1) const;
  void OnTouchDown(const Touch2DEvent& touch) override;
  void OnTouchMove(const Touch2DEvent& touch) override;
  void OnTouchUp(const Touch2DEvent&) override { _isDragged = false; }
  void OnItemTapped() override { _targetPosition = GetNode().Position(); }

  engine::vec2 _borderMin{0}, _borderMax{0};  // x and z
  engine::vec2 _seen{0};                      // metres of the map that are visible at once
  float _distance = 0;                        // metres from the camera to the map, along its line of sight
  float _authoredSize = 0, _defaultSize = 0;
  float _fittedAspect = 0;
  bool _isDragged = false;
  engine::vec3 _groundStart{0}, _groundNow{0};  // under the finger
  engine::vec3 _targetPosition{0};
};

}  // namespace game::map
