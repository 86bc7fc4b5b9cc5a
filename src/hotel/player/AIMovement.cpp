/*
 * Moves a character through its nav agent and passes the agent's speed to the walk animation.
 * Walking and turning on the spot share the node's rotation by means of turnsNode: Rotate clears
 * it to turn the node itself, and SetDestination sets it again, which ends a turn still under way.
 */
#include "hotel/player/AIMovement.h"

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace game {

void AIMovement::Describe(engine::Fields<AIMovement>& fields) {
  fields.Add<&AIMovement::agent>("agent")
      .Add<&AIMovement::anim>("anim")
      .Add<&AIMovement::rotationSpeed>("rotationSpeed")
      .Add<&AIMovement::maxSpeed>("maxSpeed");
}

void AIMovement::OnCreated() {
  if (!agent) agent = GetNode().Get<engine::NavAgent>();
  if (!anim) anim = GetNode().GetBelow<BaseMovementAnimator>(true);
  if (agent) agent->turnsNode = true;
}

void AIMovement::OnUpdate() {
  // With the default maxSpeed, a speed of 2 gives 0.5.
  if (anim && agent) anim->Move(glm::length(agent->Velocity()) / maxSpeed);
}

void AIMovement::SetDestination(engine::vec3 position) {
  agent->turnsNode = true;
  agent->SetDestination(position);
}

engine::Task<> AIMovement::WaitStopped() {
  co_await engine::Until([agent = agent] { return !agent || agent->HasArrived(); });
}

engine::Task<> AIMovement::Rotate(engine::vec3 direction) {
  if (!agent || direction == engine::vec3(0)) co_return;
  agent->turnsNode = false;
  _targetDirection = direction;
  engine::Node& node = GetNode();
  for (;;) {
    const float likeness = glm::dot(node.Forward(), _targetDirection);
    if (likeness >= 0.9f) break;
    // Turns by a share of the angle. Blending the vectors would never turn somebody who faces the other way.
    const float share = glm::clamp(engine::App::Get().time.delta * rotationSpeed, 0.0f, 1.0f);
    // At the default rotationSpeed, a frame of 0.01 seconds turns by half of what is left: 90
    // degrees become 45, then 22.5. The inner clamp keeps rounding errors out of acos, which has
    // no result beyond 1.
    node.TurnTowards(_targetDirection, glm::degrees(std::acos(glm::clamp(likeness, -1.0f, 1.0f))) * share);
    co_await engine::EndOfFrame{};
    if (agent->turnsNode) co_return;  // walking again, so the agent turns him now
  }
  // The loop ends within about 26 degrees of the goal; this closes the rest in one step.
  node.SetForward(_targetDirection);
}

}  // namespace game
