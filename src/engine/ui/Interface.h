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

/// The topmost receiver under a point.
struct TouchHit {
  TouchTarget* target = nullptr;
  bool isInteractable = false;  // false when a group above it takes no part
};

/// All canvases: who is touched, and where everything lies.
class Interface {
 public:
  Interface();
  ~Interface();

  /// Hands the touches of this frame to the widgets on top.
  void HandleTouches();
  /// Brings rectangles and layout groups up to date, and paints what has changed.
  void LayOut();
  /// The same at once for everything around a node, so that places and sizes may be read.
  void LayOutNow(const Node& node);

  /// Ends the touch in progress as if the finger were lifted outside of everything.
  void LoseTouch();
  /// Gives the touch in progress, if any, to somebody else from its beginning.
  void HandOver(TouchTarget& target);
  /// In pixels from the lower left.
  TouchHit TargetAt(vec2 pixel) const;

  /// The point of a widget's plane under a pixel, seen from its pivot.
  vec2 ToLocal(const Node& node, vec2 pixel) const;
  /// Hears of each touch that begins, with whom it meets (or none).
  Event<TouchTarget*> onPressed;

  /// Typed on the keyboard; "\b" takes a character back, "\n" ends the input.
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
