#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Math.h"

namespace engine {

class Canvas;
class Fonts;
class Node;
class TouchTarget;

/// The topmost touch target under a point.
struct TouchHit {
  TouchTarget* target = nullptr;
  bool isInteractable = false;  // false when a group above it isn't interactable
};

/// Lays out all canvases, and hands touches to their widgets.
class Interface {
 public:
  Interface();
  ~Interface();

  /// Hands the touches of this frame to the widgets on top.
  void HandleTouches();
  /// Brings rectangles and layout groups up to date, and paints what has changed.
  void LayOut();
  /// Immediately lays out the canvases that contain a node, so that places and sizes can be read.
  void LayOutNow(const Node& node);

  /// Takes the touch in progress, if any, away from its target, which is told by `OnTouchLost`.
  void LoseTouch();
  /// Hands the touch in progress, if any, to another target, as if it had begun on that one.
  void HandOver(TouchTarget& target);
  /// In pixels from the lower left.
  TouchHit TargetAt(vec2 pixel) const;

  /// The point of a widget's plane under a pixel, seen from its pivot.
  vec2 ToLocal(const Node& node, vec2 pixel) const;
  /// Raised when a touch begins, with the target that it hits, or null.
  Event<TouchTarget*> onPressed;

  /// Text typed on the keyboard; "\b" deletes the last character, "\n" ends the input.
  void Type(std::string_view text) { onTyped.Raise(std::string(text)); }
  Event<std::string> onTyped;

  /// The part of the window that nothing of the device covers: left, bottom, width and height in pixels.
  vec4 SafeArea() const;

  engine::Fonts& Fonts();

 private:
  friend class Canvas;
  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Sort();
  bool IsStillOver(const TouchTarget& target, vec2 pixel) const;
  void Hold(TouchTarget& target, vec2 pixel);
  Ref<TouchTarget> LetGo();
  void Press(vec2 pixel);
  void Move(vec2 pixel);
  void Release(vec2 pixel);

  std::vector<Canvas*> _canvases;  // in the order of drawing
  std::vector<Canvas*> _outerFirst;
  bool _isSorted = true;
  std::vector<int> _orders;
  Ref<TouchTarget> _pressed;
  vec2 _pressedAt{0};
  std::unique_ptr<engine::Fonts> _fonts;
};

}  // namespace engine
