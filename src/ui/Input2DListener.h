#pragma once

#include "engine/base/Event.h"
#include "engine/ui/TouchTarget.h"
#include "ui/Touch2DEvent.h"

namespace game {

/// Receives touches on the game world: it covers the whole screen, behind the rest of the interface. Handles one touch
/// at a time.
class Input2DListener : public engine::TouchTarget {
 public:
  engine::Event<const Touch2DEvent&> onTouchDown, onTouchUp, onTouchMove, onClick, onBeginTouchMove, OnEndTouchMove;

  static void Describe(engine::Fields<Input2DListener>& fields) { fields.Inherit<engine::TouchTarget>(); }

  void OnPressed(engine::vec2 pixel) override;
  void OnReleased(engine::vec2 pixel, bool) override { OnPointerUp(pixel); }
  void OnTouchLost() override { OnPointerUp(_lastPoint); }
  void OnUpdate() override;
  void OnDisabled() override { OnPointerUp(_lastPoint); }

  /// Takes over a finger that was put down while something else covered the screen.
  void TakeHeldTouch();

  void OnPointerDown(engine::vec2 pixel);
  void OnPointerUp(engine::vec2 pixel);

  bool AreTouchesBlocked() const { return _areTouchesBlocked; }
  /// Blocking ends a touch in progress as if the finger were lifted. If the finger is still down when touches are
  /// allowed again, a new touch begins where it was put down, but never counts as a tap.
  void SetTouchesBlocked(bool areBlocked);

  bool IsPressed() const { return _isPressed; }
  engine::vec2 PressPoint() const { return _pressPoint; }
  engine::vec2 LastPoint() const { return _lastPoint; }

 private:
  engine::vec2 _lastPoint{0}, _pressPoint{0};
  bool _isPressed = false;
  bool _wasMoved = false;
  bool _isClickAvailable = true;
  bool _areTouchesBlocked = false;
};

}  // namespace game
