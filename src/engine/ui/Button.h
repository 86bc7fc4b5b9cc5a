#pragma once

#include "engine/base/Event.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Reports a click when a touch that began on it ends on it.
class Button : public TouchTarget {
 public:
  bool isInteractable = true;  // false: takes the touch, but reports nothing

  Event<> onClick;
  Event<> onPressed, onReleased, onLeft;  // left: the finger slid off it, or the touch went on to something else

  static void Describe(Fields<Button>& fields);

  void OnPressed(vec2 pixel) override;
  void OnDragged(vec2 pixel, bool isInside) override;
  void OnReleased(vec2 pixel, bool isInside) override;
  void OnTouchLost() override { Leave(); }
  void OnDisabled() override { Leave(); }

  /// A finger is on it.
  bool IsPressed() const { return _isPressed; }

 private:
  void Leave();
  bool _isPressed = false;
};

}  // namespace engine
