#pragma once

#include "engine/camera/Camera.h"

namespace game {

struct VisibilityHelper {
  /// Whether a place lies on the screen, edges included; how far away it is doesn't matter.
  static bool IsVisible(engine::vec3 position, const engine::Camera& camera) {
    const engine::vec3 point = camera.WorldToViewport(position);
    return point.x >= 0 && point.x <= 1 && point.y >= 0 && point.y <= 1;
  }
};

}  // namespace game
