#pragma once

#include "engine/base/Event.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Reports a click when a touch begins on it, stays on it and ends there. It ignores touches for a moment after it has
/// appeared and after each click: the second half of a double tap isn't meant for what has just appeared.
class Button : public TouchTarget {
 public:
  bool isInteractable = true;  // false: takes the touch, but reports nothing
  float rest = 0.3f;           // seconds; much more would swallow intended taps

  Event<> onClick;
  Event<> onPressed, onReleased, onLeft;  // left: the finger slid off it, or the touch went on to something else

  static void Describe(Fields<Button>& fields);

  void OnEnabled() override { Rest(); }
  void OnPressed(vec2 pixel) override;
  void OnDragged(vec2 pixel, bool isInside) override;
  void OnReleased(vec2 pixel, bool isInside) override;
  void OnTouchLost() override { Leave(); }
  void OnDisabled() override { Leave(); }

  /// A finger is on it.
  bool IsPressed() const { return _isPressed; }

 private:
  void Rest();
  void Leave();

  bool _isPressed = false;
  double _restsUntil = 0;
};

}  // namespace engine
