#pragma once

#include "engine/ui/InterfacePart.h"

namespace engine {

/// Takes the touches inside its rectangle, so that nothing below gets them. By itself it only swallows them.
/// Points are pixels of the window from the lower left.
class TouchTarget : public InterfacePart {
 public:
  vec2 smallestSize{0};  // least size of the touch area, which may be larger than the rectangle

  static void Describe(Fields<TouchTarget>& fields) { fields.Add<&TouchTarget::smallestSize>("smallestSize"); }
  void Join(CanvasEntry& entry) override { entry.target = this; }

  bool IsHeld() const { return _isHeld; }

  virtual void OnPressed(vec2) {}
  /// Once for each movement while pressed; `isInside` tells whether a release would count.
  virtual void OnDragged(vec2, bool isInside) { (void)isInside; }
  virtual void OnReleased(vec2, bool isInside) { (void)isInside; }
  /// The touch went on to something else, such as the scrolling of the list around a button.
  virtual void OnTouchLost() {}

  /// Whether it takes over a movement that began on something inside it; it then gets the whole touch.
  virtual bool TakesOver(vec2 from, vec2 to) {
    (void)from, (void)to;
    return false;
  }
  /// A touch target inside it was pressed.
  virtual void OnPressedInside() {}

 private:
  friend class Interface;
  bool _isHeld = false;
};

}  // namespace engine
