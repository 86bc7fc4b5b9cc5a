/*
 * Moves characters and thrown bodies while solid colliders hold them back. Both ask Physics::Slide
 * how far they get and write the result to their node, whose position is the starting point of the
 * next move. Throw only sets a flight going; each OnFixedUpdate carries it on until the body comes
 * down.
 */
#include "engine/App.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

constexpr float kFloor = 0;
constexpr float kGravity = 9.81f;
constexpr float kLeastMove = 0.001f;

}  // namespace

void CharacterController::Describe(Fields<CharacterController>& fields) {
  fields.Add<&CharacterController::radius>("radius").Add<&CharacterController::height>("height");
}

void CharacterController::Move(vec3 way) {
  const App& app = App::Get();
  const vec3 from = GetNode().Position();
  vec3 to = from;
  // A shorter way leaves the node where it is, but the grounded state and velocity below are still
  // renewed.
  if (glm::length(way) >= kLeastMove) {
    to = app.physics.Slide(from, way, radius, height);
    to.y = std::max(to.y, kFloor);
    // What little a wall leaves of a move doesn't count as walking.
    if (glm::distance(from, to) < kLeastMove) to = from;
  }
  if (to != from) GetNode().SetPosition(to);
  _isGrounded = to.y <= kFloor;
  _velocity = app.time.delta > 0 ? (to - from) / app.time.delta : vec3(0);
}

void ThrownBody::Describe(Fields<ThrownBody>& fields) {
  fields.Add<&ThrownBody::radius>("radius").Add<&ThrownBody::restHeight>("restHeight");
}

void ThrownBody::Throw(vec3 velocity) {
  _velocity = velocity;
  _isFlying = true;
}

void ThrownBody::OnFixedUpdate() {
  if (!_isFlying) return;
  const App& app = App::Get();
  const float step = app.time.fixedStep;
  _velocity.y -= kGravity * step;
  // Collides at floor level, whatever the height: nothing flies over a wall to where nobody can get.
  const vec3 from = GetNode().Position();
  vec3 place = app.physics.Slide({from.x, kFloor, from.z}, {_velocity.x * step, 0, _velocity.z * step}, radius, radius);
  // Slide got no vertical part, so the height follows from the velocity alone.
  place.y = from.y + _velocity.y * step;
  // Landing sets the exact rest height, however far the step would have gone below it.
  if (place.y <= kFloor + restHeight) {
    place.y = kFloor + restHeight;
    _isFlying = false;
  }
  GetNode().SetPosition(place);
}

}  // namespace engine
