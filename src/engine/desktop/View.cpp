#include "engine/desktop/View.h"

#include <algorithm>

#include "engine/camera/Camera.h"

namespace engine {

bool IsInView(const mat4& clip, const Bounds& box) {
  int outside[5] = {};
  for (int i = 0; i < 8; ++i) {
    const vec3 corner(i & 1 ? box.min.x : box.max.x, i & 2 ? box.min.y : box.max.y, i & 4 ? box.min.z : box.max.z);
    const vec4 p = clip * vec4(corner, 1);
    outside[0] += p.x < -p.w;
    outside[1] += p.x > p.w;
    outside[2] += p.y < -p.w;
    outside[3] += p.y > p.w;
    outside[4] += p.z < -p.w;
  }
  return std::ranges::find(outside, 8) == std::end(outside);
}

float SineOfViewAngle(const Camera& camera) {
  const mat4 projection = camera.ProjectionMatrix();
  return std::sin(std::atan(glm::length(1.0f / vec2(projection[0][0], projection[1][1]))));
}

}  // namespace engine
