/*
 * Fills the popup from a closed zone's data: where its bubble hangs, its localized text and its
 * score goal. Without a goal the star is hidden and the number keeps its previous text.
 */
#include "hotel/upgrades/ClosedZonePopup.h"

#include "engine/ui/WorldAnchor.h"

namespace game {

void ClosedZonePopup::Describe(engine::Fields<ClosedZonePopup>& fields) {
  using T = ClosedZonePopup;
  fields.Inherit<PopupBase>().Add<&T::_bubble>("bubble").Add<&T::_starsAmount>("starsAmount");
  fields.Add<&T::_starsNumber>("starsNumber").Add<&T::_star>("star");
}

void ClosedZonePopup::Show(const ClosedZone& zone) {
  _bubble->target = zone.followTarget;
  _bubble->Follow();
  _star->SetActive(zone.scoreGoal.has_value());
  if (zone.scoreGoal) _starsNumber->text = std::to_string(*zone.scoreGoal);
  _starsAmount->SetValue(zone.textKey, zone.param);
}

}  // namespace game
