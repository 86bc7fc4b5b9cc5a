#pragma once

#include "hotel/upgrades/ActivateZone.h"
#include "ui/Indicator.h"

namespace game {

/// A zone whose progress is a ring on the floor; left early, the ring empties as fast as it fills.
class RingZone : public ActivateZone {
 public:
  engine::Ref<Indicator> indicator;

  static void Describe(engine::Fields<RingZone>& fields) {
    fields.Inherit<ActivateZone>().Add<&RingZone::indicator>("indicator");
  }

  void StopActivate() override;
  void OnActivateProgress(float progress) override;
};

}  // namespace game
