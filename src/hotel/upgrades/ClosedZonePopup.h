/*
 * Declares the popup that `LockedZone` asks for with a `ClosedZone` when a player stays on its
 * sign; its references to the bubble, texts and star are registered in `Describe`.
 */
#pragma once

#include "engine/ui/Text.h"
#include "hotel/upgrades/LockedZone.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace engine {
class WorldAnchor;
}

namespace game {

class ClosedZonePopup : public Popup<ClosedZone> {
 public:
  static void Describe(engine::Fields<ClosedZonePopup>& fields);
  void Show(const ClosedZone& zone) override;

 private:
  engine::Ref<engine::WorldAnchor> _bubble;
  engine::Ref<LocalizedText> _starsAmount;
  engine::Ref<engine::Text> _starsNumber;
  engine::Ref<engine::Node> _star;  // shown only if the zone has a `scoreGoal`
};

}  // namespace game
