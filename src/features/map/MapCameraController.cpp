/*
 * Moves a tilted orthographic camera over the map and keeps it within the map's borders. `Fit`
 * derives the zoom, the viewing distance and the borders from the screen's shape, and the other
 * methods build on these values, so it has to run first. Touches and `ShowInUpperPart` merely set
 * a target, which `OnLateUpdate` approaches frame by frame. Zooming moves the camera itself and
 * carries the target along.
 */
#include "features/map/MapCameraController.h"

#include <algorithm>
#include <cmath>

#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "ui/Touch2DEvent.h"

namespace game::map {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kTwoRows = 9.5f;    // the least `orthographicSize`: room for two rows of islands
constexpr float kLeastFreedom = 5;  // metres of spare width; with less, the map doesn't move sideways at all

vec3 Flat(vec3 way) { return glm::normalize(vec3(way.x, 0, way.z)); }

/// Spherical interpolation: direction and length, both as seen from the world's origin, change evenly.
vec3 Slerp(vec3 from, vec3 to, float share) {
  const float lengthFrom = glm::length(from), lengthTo = glm::length(to);
  const float cosine = lengthFrom * lengthTo > 0 ? glm::dot(from, to) / (lengthFrom * lengthTo) : 1;
  // Covers nearly equal and opposite directions, where the sine below comes close to zero and
  // can't be divided by. A vector of length zero arrives here too, with cosine 1.
  if (cosine > 0.9999f || cosine < -0.9999f) return glm::mix(from, to, share);
  const float angle = std::acos(cosine);
  const vec3 direction =
      (std::sin((1 - share) * angle) * from / lengthFrom + std::sin(share * angle) * to / lengthTo) / std::sin(angle);
  return direction * glm::mix(lengthFrom, lengthTo, share);
}

}  // namespace

void MapCameraController::Describe(engine::Fields<MapCameraController>& fields) {
  using T = MapCameraController;
  fields.Inherit<WorldCamera>().Add<&T::borderTopLeft>("borderTopLeft").Add<&T::borderBottomRight>("borderBottomRight");
  fields.Add<&T::inertia>("inertia");
}

// --- Place ---

/// Fits the visible part of the map to the shape of the screen, finds out how far the camera may go, and puts it at the
/// map's near edge.
void MapCameraController::Fit() {
  const float aspect = mapCamera->Aspect();
  // An aspect of 0 means that nothing has been fitted yet. The authored size is kept once, so that
  // later fits start from it and not from an earlier result.
  if (_fittedAspect == 0) _authoredSize = mapCamera->orthographicSize;
  _fittedAspect = aspect;
  const vec3 forward = mapCamera->GetNode().Forward();
  // The camera's tilt: the angle between its view and the level forward direction.
  const float slope = std::acos(glm::dot(forward, engine::kForward));
  const vec3 diagonal = borderTopLeft->Position() - borderBottomRight->Position();
  const float width = std::abs(glm::dot(diagonal, Flat(GetNode().Right())));
  const float depth = std::abs(glm::dot(diagonal, Flat(GetNode().Forward())));

  const float scale = aspect / kAuthoredAspect;
  float& size = mapCamera->orthographicSize;
  size = _authoredSize;
  const auto seenDepth = [&] { return scale * size / aspect / std::cos(slope); };
  // With a scale of 1, a map 24 wide and a size of 20, only 4 are spare; the size becomes 24, the
  // view spans the whole width and no sideways movement is left.
  if (width - scale * size < kLeastFreedom) size = width / scale;
  // The seen depth grows in step with the size, so one multiplication is enough: a view 30 deep on
  // a map 24 deep shrinks to 0.8 of its size.
  if (seenDepth() > depth) size *= depth / seenDepth();
  size = std::max(size, kTwoRows);
  _defaultSize = size;

  const vec3 middle = borderBottomRight->Position() + diagonal * 0.5f;
  // Distance along the view from the camera to the map's middle, chosen so that the camera keeps
  // its present height.
  _distance = (GetNode().Position().y - middle.y) / std::sin(slope);
  const vec3 center = middle - forward * _distance;
  _seen = {scale * size, seenDepth()};
  // Half of what doesn't fit into the view, for each side: a map 40 wide seen 30 at a time leaves
  // 5 to the left and 5 to the right. Where the view is larger than the map, the camera stays in
  // the middle. The second component stands for the world's z.
  const vec2 freedom = glm::max((vec2(width, depth) - _seen) * 0.5f, vec2(0));
  _borderMin = vec2(center.x, center.z) - freedom;
  _borderMax = vec2(center.x, center.z) + freedom;
  _targetPosition = {center.x, center.y, _borderMin.y};
  GetNode().SetPosition(_targetPosition);
}

vec3 MapCameraController::CheckBorders(vec3 place, float seenPart) const {
  const vec2 more = _seen * (1 - seenPart) * 0.5f;
  // A closer view shows less, so the camera may go further: with 20 seen at full size and a part
  // of 0.5, 5 more on each side. A part above 1 narrows the range instead, and `max` is kept from
  // falling below `min`, which `std::clamp` doesn't allow.
  const vec2 min = _borderMin - more, max = glm::max(min, _borderMax + more);
  return {std::clamp(place.x, min.x, max.x), place.y, std::clamp(place.z, min.y, max.y)};
}

vec3 MapCameraController::PlaceFor(const engine::Node& target, float seenPart) const {
  // Steps back from the target against the view, which puts it in the middle of the screen unless
  // a border prevents that.
  return CheckBorders(target.Position() - mapCamera->GetNode().Forward() * _distance, seenPart);
}

void MapCameraController::ShowInUpperPart(const engine::Node& target) {
  constexpr float kUpwards = 0.5f;  // of the way from the middle to the upper edge
  const engine::Node& camera = mapCamera->GetNode();
  _targetPosition = PlaceFor(target);
  const float slope = std::acos(glm::dot(camera.Forward(), engine::kForward));
  // Replaces z without checking the borders, so the camera can stand nearer than a drag would
  // allow. The last term moves it back over the ground: with a size of 10 and a slope of 30
  // degrees, 0.5 * 10 / 0.5 = 10.
  _targetPosition.z = target.Position().z - Flat(camera.Forward()).z * _distance * std::cos(slope) -
                      kUpwards * mapCamera->orthographicSize / std::sin(slope);
}

// --- Motion ---

void MapCameraController::OnLateUpdate() {
  const vec3 place = GetNode().Position();
  if (_fittedAspect != 0 && _fittedAspect != mapCamera->Aspect()) {  // the window has another shape now
    Fit();
    // `Fit` has just put the camera at the near edge; this returns it to where it was, as far as
    // the new borders permit.
    _targetPosition = CheckBorders(place);
    return GetNode().SetPosition(_targetPosition);
  }
  // The camera moves against the finger, so that the ground first touched stays under it: from x =
  // 10 to x = 12, the target lies 2 to the left.
  if (std::exchange(_isDragged, false)) _targetPosition = CheckBorders(place + _groundStart - _groundNow);
  if (place == _targetPosition) return;
  // Covers a share of the remaining way, so the motion slows down towards the target. A frame of
  // 0.016 s with an inertia of 0.16 covers a tenth; a frame longer than the inertia arrives at
  // once.
  GetNode().SetPosition(Slerp(place, _targetPosition, std::min(engine::App::Get().time.delta / inertia, 1.0f)));
}

void MapCameraController::ZoomCameraToTarget(const engine::Node& target, float zoomDistance,
                                             std::function<void()> complete) {
  constexpr float kSeconds = 0.6f;
  const auto setSize = [this](float size) { mapCamera->orthographicSize = size; };
  // The distance is added to the size, so a negative one brings the map closer.
  const float newSize = mapCamera->orthographicSize + zoomDistance;
  engine::TweenFloat(mapCamera->orthographicSize, newSize, kSeconds, setSize).Link(*this);
  // Uses the borders for the final size, not the present one. The target follows during the tween,
  // or `OnLateUpdate` would pull the camera back towards the old one.
  engine::MoveTo(GetNode(), PlaceFor(target, newSize / _defaultSize), kSeconds)
      .OnUpdate([this] { _targetPosition = GetNode().Position(); })
      .OnComplete(std::move(complete));
}

void MapCameraController::ResetCamera(bool immediate, std::function<void()> onComplete) {
  GlideBack();
  // The size jumps without a tween, and `onComplete` isn't called in this case.
  if (immediate) {
    mapCamera->orthographicSize = _defaultSize;
    return;
  }
  const auto setSize = [this](float size) { mapCamera->orthographicSize = size; };
  engine::TweenFloat(mapCamera->orthographicSize, _defaultSize, 0.4f, setSize)
      .Link(*this)
      .OnComplete(std::move(onComplete));
}

// --- Touches ---

void MapCameraController::OnTouchDown(const Touch2DEvent& touch) {
  if (const auto ground = GroundAt(touch)) _groundStart = *ground;
}

void MapCameraController::OnTouchMove(const Touch2DEvent& touch) {
  const auto ground = GroundAt(touch);
  if (!ground) return;
  // Only notes the drag. `OnLateUpdate` applies it, so several moves within one frame count as
  // one, with the latest position.
  _isDragged = true;
  _groundNow = *ground;
}

}  // namespace game::map
