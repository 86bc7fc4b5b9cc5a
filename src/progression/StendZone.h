#pragma once

#include "progression/RingZone.h"
#include "ui/PopupType.h"

namespace progression {

/// Opens a popup once its ring is full, and closes it when the character steps off.
class StendZone : public RingZone {
 public:
  ui::PopupType popupType = ui::PopupType::None;

  static void Describe(engine::Fields<StendZone>& fields) {
    fields.Inherit<RingZone>().Add<&StendZone::popupType>("popupType");
  }

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnComplete() override;
};

}  // namespace progression
