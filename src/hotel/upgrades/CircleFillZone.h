#pragma once

#include "hotel/upgrades/RingZone.h"

namespace game {

/// Fires once for each visit: everybody has to leave before it can fire again.
class CircleFillZone : public RingZone {
 public:
  bool useOnlyWhenStopped = false;  // fills only while the player doesn't steer

  static void Describe(engine::Fields<CircleFillZone>& fields);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnUpdate() override;
  void OnComplete() override;

 private:
  bool _wasActivated = false;
};

}  // namespace game
