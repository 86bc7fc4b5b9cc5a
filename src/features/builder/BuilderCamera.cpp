#include "features/builder/BuilderCamera.h"

#include <algorithm>
#include <cmath>

#include "core/Geometry.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "ui/Touch2DEvent.h"

namespace game::builder {

void BuilderCamera::Describe(engine::Fields<BuilderCamera>& fields) {
  using T = BuilderCamera;
  fields.Inherit<WorldCamera>()
      .Add<&T::seenWidth>("seenWidth")
      .Add<&T::seenHeight>("seenHeight")
      .Add<&T::rollingTime>("rollingTime");
  fields.Add<&T::lerpFactor>("lerpFactor").Add<&T::overhang>("overhang");
}

/// Every screen shows at least `seenWidth` and `seenHeight`. A wide one shows less above and below than a narrow one;
/// the camera then looks a little higher, since the counters at the top cover more of the sky.
void BuilderCamera::Fit() {
  // share of the way from the middle of the screen to its top; whatever is at this height stays there on a wider screen
  constexpr float kStays = 0.28f;
  engine::Node& camera = mapCamera->GetNode();
  const float aspect = mapCamera->Aspect();
  if (_fittedAspect == 0) _authoredPlace = camera.LocalPosition();
  _fittedAspect = aspect;
  const float authored = seenWidth / 2 / kAuthoredAspect;
  mapCamera->orthographicSize = std::max(seenWidth / aspect, seenHeight) / 2;
  const float nearer = std::max(0.0f, authored - mapCamera->orthographicSize);
  _cameraPlace = _authoredPlace + camera.Up() * nearer * kStays;
  engine::KillTweensOf(camera);
  camera.SetLocalPosition(_cameraPlace - camera.Up() * _lookedDown);
}

int BuilderCamera::Nearest(float x) const {
  const auto nearest = std::ranges::min_element(_stops, {}, [x](float stop) { return std::abs(stop - x); });
  return static_cast<int>(nearest - _stops.begin());
}

// --- Motion ---

void BuilderCamera::MoveTo(float x) {
  GetNode().SetPosition(SetX(GetNode().Position(), x));
  const int focus = Nearest(x);
  if (std::exchange(_focus, focus) != focus) OnNewIslandOnFocus.Raise(focus);
}

void BuilderCamera::OnLateUpdate() {
  if (_fittedAspect != 0 && _fittedAspect != mapCamera->Aspect()) Fit();  // the window has another shape now
  if (_stops.empty() || _isGliding) return;
  const float x = GetNode().Position().x;
  const float delta = engine::App::Get().time.delta;
  if (!_isTouched) return RollOut();
  float target = x;
  if (std::exchange(_isDragged, false)) target += _groundStart - _groundNow;
  target = std::clamp(target, _stops.front() - overhang, _stops.back() + overhang);
  MoveTo(glm::mix(x, target, std::clamp(lerpFactor * delta * 60, 0.0f, 1.0f)));
  if (delta > 0) _velocity = glm::mix(_velocity, (GetNode().Position().x - x) / delta, 0.5f);
}

/// After a drag, glides to the stop that the camera would reach at its speed; a drag of more than `kClearPull` metres
/// leads to the next stop at least. If the player touches the camera while it glides, the drag counts from the stop
/// where it was going, so a mere tap only delays it. If he then drags it away and holds it still, it goes to the stop
/// nearest to there.
void BuilderCamera::RollOut() {
  constexpr float kClearPull = 2.5f, kHeld = 1;
  const float x = GetNode().Position().x;
  const float pull = x - _touchedAt, roll = _velocity * rollingTime;
  const bool isClear = std::abs(pull) > kClearPull;
  const bool wasCaught = std::abs(_touchedAt - _stops[_restingAt]) > kClearPull;
  int stop = Nearest(_stops[_restingAt] + pull + roll);
  if (isClear && wasCaught && std::abs(roll) < kHeld) {
    stop = Nearest(x);
  } else if (isClear && stop == _restingAt) {
    stop += pull > 0 ? 1 : -1;
  }
  stop = std::clamp(stop, 0, static_cast<int>(_stops.size()) - 1);
  const float way = std::abs(x - _stops[stop]);
  if (way > 0.01f) GlideTo(stop, std::clamp(way / 20, 0.3f, 1.0f));
}

void BuilderCamera::GlideTo(int stop, float seconds) {
  _velocity = 0;
  _restingAt = stop;
  _touchedAt = _stops[stop];
  engine::KillTweensOf(*this);
  if (seconds <= 0) {
    _isGliding = false;
    return MoveTo(_stops[stop]);
  }
  _isGliding = true;
  engine::TweenFloat(GetNode().Position().x, _stops[stop], seconds, [this](float x) { MoveTo(x); })
      .Link(*this)
      .With(engine::Ease::OutCubic)
      .OnComplete([this] {
        _isGliding = false;
        OnCameraSnappedToTarget.Raise();
      });
}

void BuilderCamera::LookDown(float distance) {
  engine::Node& camera = mapCamera->GetNode();
  _lookedDown = distance;
  engine::KillTweensOf(camera);
  engine::MoveLocalTo(camera, _cameraPlace - camera.Up() * distance, 0.35f).With(engine::Ease::OutCubic);
}

void BuilderCamera::ShowInUpperPart(const engine::Node& target) {
  constexpr float kWantedHeight = 0.57f;  // share of the screen's height, from below
  SetMovementState(false);
  const engine::Node& camera = mapCamera->GetNode();
  const float moved = glm::dot(_cameraPlace - camera.LocalPosition(), camera.Up());
  const float missing = kWantedHeight - mapCamera->WorldToViewport(target.Position()).y;
  LookDown(std::max(0.0f, moved + missing * 2 * mapCamera->orthographicSize));
}

void BuilderCamera::ShowAll() {
  LookDown(0);
  SetMovementState(true);
}

// --- Touches ---

void BuilderCamera::SetMovementState(bool canMove) {
  _canMove = canMove;
  if (!canMove) _isTouched = _isDragged = false;
  if (!canMove) _velocity = 0;
}

void BuilderCamera::OnTouchDown(const Touch2DEvent& touch) {
  const auto ground = GroundAt(touch);
  if (!_canMove || !ground) return;
  engine::KillTweensOf(*this);
  _isGliding = false;
  _isTouched = true;
  _isDragged = false;
  _velocity = 0;
  _touchedAt = GetNode().Position().x;
  _groundStart = ground->x;
}

void BuilderCamera::OnTouchMove(const Touch2DEvent& touch) {
  const auto ground = GroundAt(touch);
  if (!_isTouched || !ground) return;
  _isDragged = true;
  _groundNow = ground->x;
}

void BuilderCamera::OnTouchUp(const Touch2DEvent&) { _isTouched = false; }

}  // namespace game::builder
