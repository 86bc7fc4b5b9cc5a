/*
 * Turns the pointer's press, position and release into touch events for the game world.
 * OnPointerDown and OnPointerUp open and close one touch, and OnUpdate polls the pointer in
 * between to raise the moves. While touches are blocked these three do nothing.
 */
#include "ui/Input2DListener.h"

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Interface.h"

namespace game {

using engine::App;
using engine::vec2;
using Type = Touch2DEvent::TypeOfEvent;

namespace {

// As fractions of the screen's width, for vertical movement as well.
constexpr float kThreshold = 0.0001f;
constexpr float kClickThreshold = 0.03f;

vec2 ScreenSize() {
  const engine::Renderer& renderer = App::Get().renderer;
  return {renderer.Width(), renderer.Height()};
}

// Compares squared lengths, which needs no square root. On a screen 1000 pixels wide, 0.03 gives
// 30 pixels, so a way of (20, 20) is not further: 800 against 900.
bool IsFurther(vec2 way, float threshold) {
  const float inPixels = threshold * ScreenSize().x;
  return glm::dot(way, way) > inPixels * inPixels;
}

}  // namespace

vec2 Touch2DEvent::TouchViewportPoint() const { return _touchPoint / ScreenSize(); }

// The point is kept even while touches are blocked, because OnUpdate begins the held touch there
// later.
void Input2DListener::OnPressed(vec2 pixel) {
  if (!_isPressed) _pressPoint = pixel;
  OnPointerDown(pixel);
}

void Input2DListener::TakeHeldTouch() {
  App::Get().interface.HandOver(*this);
  _isClickAvailable = false;
}

void Input2DListener::OnPointerDown(vec2 pixel) {
  if (_isPressed || _areTouchesBlocked) return;
  _isPressed = _isClickAvailable = true;
  _lastPoint = _pressPoint = pixel;
  onTouchDown.Raise(Touch2DEvent(Type::TouchDown, pixel));
}

void Input2DListener::OnUpdate() {
  if (_areTouchesBlocked) return;
  if (!_isPressed && IsHeld()) {
    OnPointerDown(_pressPoint);
    // Has to follow OnPointerDown, which has just set it to true.
    _isClickAvailable = false;
  }
  if (!_isPressed) return;
  const vec2 pixel = App::Get().pointer.Position();
  if (IsFurther(pixel - _pressPoint, kClickThreshold)) _isClickAvailable = false;
  const vec2 way = pixel - _lastPoint;
  // The last point stays as it was, so slow movement adds up until it passes the threshold.
  if (!IsFurther(way, kThreshold)) return;
  _lastPoint = pixel;
  if (!std::exchange(_wasMoved, true)) onBeginTouchMove.Raise(Touch2DEvent(Type::TouchMoveBegin, pixel, way));
  onTouchMove.Raise(Touch2DEvent(Type::TouchMove, pixel, way));
}

void Input2DListener::OnPointerUp(vec2 pixel) {
  if (!_isPressed || _areTouchesBlocked) return;
  _isPressed = false;
  _lastPoint = pixel;
  const bool wasMoved = std::exchange(_wasMoved, false);
  onTouchUp.Raise(Touch2DEvent(Type::TouchUp, pixel));
  if (wasMoved) OnEndTouchMove.Raise(Touch2DEvent(Type::TouchMoveEnd, pixel));
  const bool isNear = !IsFurther(pixel - _pressPoint, kClickThreshold);  // no update may have seen a quick flick
  if (_isClickAvailable && isNear) onClick.Raise(Touch2DEvent(Type::Tap, pixel));
}

void Input2DListener::SetTouchesBlocked(bool areBlocked) {
  if (areBlocked == _areTouchesBlocked) return;
  // Has to come before the flag changes, as OnPointerUp returns at once when touches are blocked.
  if (areBlocked) OnPointerUp(_lastPoint);
  _areTouchesBlocked = areBlocked;
}

}  // namespace game
