#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// The one touch, or the mouse in its place. Positions in pixels from the lower left.
class Pointer {
 public:
  struct Event {
    enum class Kind { Down, Move, Up };
    Kind kind;
    vec2 position;
  };

  /// Called by the window, by tests and by the bot; takes effect at the start of the next frame. A release outside the
  /// window must arrive, too.
  void Push(Event event) { _queue.push_back(event); }

  vec2 Position() const { return _position; }
  bool IsDown() const { return _isDown; }

  /// The events of this frame, in order. `Position` and `IsDown` change only with this call.
  std::vector<Event> TakeEvents();

 private:
  std::vector<Event> _queue;
  vec2 _position{0};
  bool _isDown = false;
};

}  // namespace engine
