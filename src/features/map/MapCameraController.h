#pragma once

#include <functional>

#include "engine/camera/Camera.h"

namespace game {
class Touch2DEvent;
}

namespace game::map {

/// Whatever answers a tap on the map.
class MapClickableItem : public engine::Component {};

/// Lets the player drag the map and tap on what stands there. The camera looks along a slope, sees the whole width of
/// the map, and never leaves it.
class MapCameraController : public engine::Component {
 public:
  engine::Ref<engine::Node> borderTopLeft, borderBottomRight;
  engine::Ref<engine::Camera> mapCamera;
  float inertia = 0.25f;  // seconds to close most of the distance

  static void Describe(engine::Fields<MapCameraController>& fields);
  void OnLateUpdate() override;
  void OnDisabled() override { Deinitialize(); }

  /// Stands at the near edge of the map, and listens to touches from now on.
  void Initialize(std::function<void(MapClickableItem&)> onTap);
  void Deinitialize();

  /// Glides there as after a drag.
  void GlideTo(const engine::Node& target) { _targetPosition = PlaceFor(target); }
  /// Glides until the target stands in the upper part of the screen, even past the border; and back behind it.
  void ShowInUpperPart(const engine::Node& target);
  void GlideBack() { _targetPosition = CheckBorders(GetNode().Position()); }
  /// A negative distance sees less, but closer.
  void ZoomCameraToTarget(const engine::Node& target, float zoomDistance, std::function<void()> complete = {});
  void ResetCamera(bool immediate, std::function<void()> onComplete = {});
  engine::vec3 CheckBorders(engine::vec3 place) const;

 private:
  void Fit();
  engine::vec3 PlaceFor(const engine::Node& target) const;
  std::optional<engine::vec3> GroundAt(const Touch2DEvent& touch) const;
  void OnTouchDown(const Touch2DEvent& touch);
  void OnTouchMove(const Touch2DEvent& touch);
  void OnTouchUp(const Touch2DEvent&) { _isDragged = false; }
  void OnTap(const Touch2DEvent& touch);

  std::function<void(MapClickableItem&)> _onTap;
  engine::vec2 _borderMin{0}, _borderMax{0};  // x and z
  float _distance = 0;                        // to the middle of the map
  float _defaultSize = 0;
  bool _isDragged = false;
  engine::vec3 _groundStart{0}, _groundNow{0};  // under the finger
  engine::vec3 _targetPosition{0};
};

}  // namespace game::map
