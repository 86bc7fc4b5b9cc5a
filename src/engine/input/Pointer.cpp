/*
 * Replays the queue into the state: a press and release within one frame leave `IsDown` false.
 */
#include "engine/input/Pointer.h"

#include <utility>

namespace engine {

std::vector<Pointer::Event> Pointer::TakeEvents() {
  for (const Event& event : _queue) {
    _position = event.position;
    if (event.kind != Event::Kind::Move) _isDown = event.kind == Event::Kind::Down;
  }
  return std::exchange(_queue, {});
}

}  // namespace engine
