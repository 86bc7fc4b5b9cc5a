#include "engine/input/Pointer.h"

#include <utility>

namespace engine {

void Pointer::Push(Event event) {
  const bool goesOn = event.kind == Event::Kind::Move && !_queue.empty() && _queue.back().kind == Event::Kind::Move;
  if (goesOn) _queue.pop_back();
  _queue.push_back(event);
}

std::vector<Pointer::Event> Pointer::TakeEvents() {
  for (const Event& event : _queue) {
    _position = event.position;
    if (event.kind != Event::Kind::Move) _isDown = event.kind == Event::Kind::Down;
  }
  return std::exchange(_queue, {});
}

}  // namespace engine
