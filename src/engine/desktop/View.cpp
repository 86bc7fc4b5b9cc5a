/*
 * Decides from clip-space arithmetic what a camera can leave undrawn and how wide it sees, with no
 * state between calls. Corners are multiplied by a matrix and compared with the picture's edges.
 */
#include "engine/desktop/View.h"

#include <algorithm>

#include "engine/camera/Camera.h"
#include "engine/render/Quad.h"

namespace engine {

namespace {

bool HidesAll(const QuadLayer& layer, const mat4& clip) {
  return !layer.isInWorld && std::ranges::any_of(layer.quads, [&](const Quad& quad) {
    const bool isPlain = quad.kind == Quad::Kind::Rounded && quad.radius <= 0 && quad.softness <= 0 &&
                         quad.edgeWidth <= 0 && quad.fillFrom <= 0 && quad.fillTo >= 1 && quad.clipRight == vec3(0);
    if (!isPlain || quad.top.a < 1 || quad.bottom.a < 1) return false;
    const vec4 from = clip * vec4(quad.corner, 1), to = clip * vec4(quad.corner + quad.right + quad.up, 1);
    // Leaves a little slack for rounding, so that a quad that ends right at the edge still counts.
    constexpr float kEdge = 0.9999f;
    return from.x <= -kEdge && from.y <= -kEdge && to.x >= kEdge && to.y >= kEdge;
  });
}

}  // namespace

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
  // A box is out only when all eight corners lie beyond the same edge: four to the left and four
  // to the right count as seen.
  return std::ranges::find(outside, 8) == std::end(outside);
}

float SineOfViewAngle(const Camera& camera) {
  const mat4 projection = camera.ProjectionMatrix();
  // The two tangents combine as a length: 1 across and 1 up give 1.41, an angle of 54.7 degrees
  // and a sine of 0.82.
  return std::sin(std::atan(glm::length(1.0f / vec2(projection[0][0], projection[1][1]))));
}

bool IsCovered(const Camera& camera, const std::vector<const QuadLayer*>& canvases) {
  const mat4 clip = camera.ProjectionMatrix() * camera.ViewMatrix();
  return std::ranges::any_of(
      canvases, [&](const QuadLayer* layer) { return (layer->layers & camera.layers) != 0 && HidesAll(*layer, clip); });
}

}  // namespace engine
