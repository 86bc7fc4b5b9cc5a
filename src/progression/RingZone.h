#pragma once

#include "progression/ActivateZone.h"
#include "ui/Indicator.h"

namespace progression {

/// A zone whose progress is a ring on the floor; left early, the ring empties as fast as it fills.
class RingZone : public ActivateZone {
 public:
  engine::Ref<ui::Indicator> indicator;

  static void Describe(engine::Fields<RingZone>& fields) {
    fields.Inherit<ActivateZone>().Add<&RingZone::indicator>("indicator");
  }

  void StopActivate() override;
  void OnActivateProgress(float progress) override;
};

}  // namespace progression
