/*
 * Turns a widget's rectangles into world-space quads: Add fades, turns, transforms and clips one,
 * and AddShadow builds a soft one and sends it through Add.
 */
#include "engine/ui/Widget.h"

namespace engine {

void Painter::Add(Quad quad, const Area& area, float turn) {
  for (Color* color : {&quad.top, &quad.bottom, &quad.edge}) color->a *= _alpha;
  if (quad.top.a <= 0 && quad.bottom.a <= 0 && quad.edge.a <= 0) return;  // invisible pixels cost as much as others
  const float angle = glm::radians(turn);
  const vec2 right = vec2(std::cos(angle), std::sin(angle)) * area.size.x;
  const vec2 up = vec2(-std::sin(angle), std::cos(angle)) * area.size.y;
  // Going back half of both edges from the middle makes that the pivot of the turn.
  const vec2 corner = area.Center() - (right + up) * 0.5f;
  quad.corner = vec3(_matrix * vec4(corner, 0, 1));
  // The 0 as fourth component keeps the node's translation out of an edge.
  quad.right = vec3(_matrix * vec4(right, 0, 0));
  quad.up = vec3(_matrix * vec4(up, 0, 0));
  quad.size = area.size;
  quad.clipCorner = _clip.corner;
  quad.clipRight = _clip.right;
  quad.clipUp = _clip.up;
  quad.clipFade = _clip.fade;
  _quads.push_back(std::move(quad));
}

void Painter::AddShadow(const Area& area, float radius, float drop, float blur, Color color) {
  Quad quad;
  quad.top = quad.bottom = color;
  quad.radius = radius + blur;
  quad.softness = 2 * blur;
  Area lower = area.Grown(blur);
  lower.corner.y -= drop;
  Add(std::move(quad), lower);
}

}  // namespace engine
