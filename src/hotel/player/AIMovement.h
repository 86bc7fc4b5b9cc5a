#pragma once

#include "engine/nav/Navigation.h"
#include "hotel/player/BaseMovementAnimator.h"

namespace game {

/// Walks and turns guests and staff.
class AIMovement : public engine::Component {
 public:
  engine::Ref<engine::NavAgent> agent;
  engine::Ref<BaseMovementAnimator> anim;
  float rotationSpeed = 50;
  float maxSpeed = 4;  // the speed at which the animation shows a full walk, not a limit

  static void Describe(engine::Fields<AIMovement>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  void Initialize(HotelScene& hotel) { anim->Initialize(hotel); }
  void SetDestination(engine::vec3 position);
  void UpdateSpeed(float speed) { agent->speed = speed; }
  engine::vec3 Destination() const { return agent->Destination(); }

  /// Ends on arrival, and when this is destroyed. If the destination can't be reached, goes on waiting until the agent
  /// gets another one and arrives there.
  engine::Task<> WaitStopped();
  /// `direction` has length 1. A later call also redirects a turn that still goes on.
  engine::Task<> Rotate(engine::vec3 direction);

 private:
  engine::vec3 _targetDirection{0};
};

}  // namespace game
