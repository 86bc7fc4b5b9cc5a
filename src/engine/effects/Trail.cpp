/*
 * Remembers where its node has lately been and draws a quad between neighbouring places.
 * `OnUpdate` ages the places, drops the expired ones and appends the newest last, so they stay
 * sorted by age. `Paint` only reads them.
 */
#include "engine/effects/Trail.h"

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace engine {

void Trail::Describe(Fields<Trail>& fields) {
  fields.Add<&Trail::seconds>("seconds").Add<&Trail::width>("width");
  fields.Add<&Trail::startColor>("startColor").Add<&Trail::endColor>("endColor");
}

void Trail::OnDisabled() {
  // Otherwise the next ribbon would start with a stretch from the old place to the new one.
  Effect::OnDisabled();
  Clear();
}

void Trail::OnUpdate() {
  for (Place& place : _places) place.age += App::Get().time.delta;
  std::erase_if(_places, [this](const Place& place) { return place.age >= seconds; });
  const vec3 now = GetNode().Position();
  if (_places.empty() || _places.back().position != now) _places.push_back({now, 0});
}

void Trail::Paint(const FacingPlane& facing, std::vector<Quad>& quads) const {
  const vec3 forward = glm::cross(facing.right, facing.up);
  const float scale = GetNode().Scale().x;
  const auto colorAt = [this](const Place& place) { return Mix(startColor, endColor, place.age / seconds); };
  for (std::size_t i = 1; i < _places.size(); ++i) {
    const Place &from = _places[i - 1], &to = _places[i];
    const vec3 way = to.position - from.position;
    const vec3 across = glm::cross(forward, way);
    // Seen end-on, a stretch has no width to show, and `normalize` would divide by zero.
    if (glm::length(across) < 1e-6f) continue;
    Quad quad;
    // The older end sets the width of the whole quad: at age 0.15 of 0.3 seconds, half.
    quad.right = glm::normalize(across) * width * scale * (1 - from.age / seconds);
    quad.up = way;
    quad.corner = from.position - quad.right * 0.5f;
    quad.size = {1, 1};
    quad.bottom = colorAt(from);
    quad.top = colorAt(to);
    quads.push_back(quad);
  }
}

}  // namespace engine
