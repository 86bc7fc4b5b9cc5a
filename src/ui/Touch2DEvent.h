#pragma once

#include "engine/base/Math.h"

namespace game {

/// What a finger did in the world. Points are pixels from the lower left.
class Touch2DEvent {
 public:
  enum class TypeOfEvent {
    Unknown = 0,
    TouchDown = 1,
    TouchUp = 2,
    TouchMove = 3,
    TouchMoveBegin = 4,
    TouchMoveEnd = 5,
    Tap = 6
  };

  explicit Touch2DEvent(TypeOfEvent type, engine::vec2 touchPoint, engine::vec2 touchDelta = {})
      : _type(type), _touchPoint(touchPoint), _touchDelta(touchDelta) {}

  TypeOfEvent type() const { return _type; }
  engine::vec2 TouchPoint() const { return _touchPoint; }
  engine::vec2 TouchDelta() const { return _touchDelta; }  // zero unless the finger moves
  /// The touch point as fractions of the screen's width and height.
  engine::vec2 TouchViewportPoint() const;

 private:
  TypeOfEvent _type;
  engine::vec2 _touchPoint, _touchDelta;
};

}  // namespace game
