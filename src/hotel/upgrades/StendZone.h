#pragma once

#include "hotel/upgrades/RingZone.h"
#include "ui/PopupType.h"

namespace game {

/// Opens a popup once its ring is full, and closes it when the character steps off.
class StendZone : public RingZone {
 public:
  game::PopupType popupType = game::PopupType::None;

  static void Describe(engine::Fields<StendZone>& fields) {
    fields.Inherit<RingZone>().Add<&StendZone::popupType>("popupType");
  }

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnComplete() override;
};

}  // namespace game
