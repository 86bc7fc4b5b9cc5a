#pragma once

#include "engine/camera/Camera.h"

namespace ui {

struct VisibilityHelper {
  /// Whether a point lies inside the picture; also true for one behind the camera.
  static bool IsVisible(engine::vec3 position, const engine::Camera& camera) {
    const engine::vec3 place = camera.WorldToViewport(position);
    return place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
  }
};

}  // namespace ui
