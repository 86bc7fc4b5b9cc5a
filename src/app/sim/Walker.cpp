/*
 * Moves a character by dragging: the pointer's offset from where it was pressed gives the
 * direction, and the speed stays the same however long the drag.
 */
#include "app/sim/Walker.h"

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace sim {

void Walker::OnUpdate() {
  const engine::Pointer& pointer = engine::App::Get().pointer;
  // The origin follows the pointer until the step in which it is pressed, then stays put while it
  // is held.
  if (!std::exchange(_isHeld, pointer.IsDown())) _origin = pointer.Position();
  const engine::vec2 drag = pointer.Position() - _origin;
  const float length = glm::length(drag);
  // A zero drag has no direction, and dividing by its length would fail.
  if (!_isHeld || length == 0) return;
  const engine::vec3 direction = engine::vec3(drag.x, 0, drag.y) / length;
  GetNode().Need<engine::CharacterController>().Move(direction * 5.5f * engine::App::Get().time.delta);
  GetNode().SetForward(direction);
}

void MakeWalk(engine::Node& character) {
  if (!character.Get<engine::CharacterController>()) character.Add<engine::CharacterController>();
  character.Add<Walker>();
}

}  // namespace sim
