/*
 * Lets an offer's stand grow into view and, at the end, shrink away and destroy its node.
 */
#include "hotel/OfferPoint.h"

#include "engine/tween/Tween.h"

namespace game {

void OfferPoint::Describe(engine::Fields<OfferPoint>& fields) {
  fields.Add<&OfferPoint::scaleRoot>("scaleRoot").Add<&OfferPoint::zone>("zone");
}

void OfferPoint::Show() { engine::ScaleTo(GetNode(), 0, 0.5f).With(engine::Ease::OutBack).From(); }

void OfferPoint::Hide() {
  // Off at once, so that the zone can't be used during the 0.4 seconds of shrinking.
  zone->GetNode().SetActive(false);
  engine::KillTweensOf(GetNode());
  engine::ScaleTo(GetNode(), 0, 0.4f).With(engine::Ease::InBack).OnComplete([this] { Destroy(GetNode()); });
}

}  // namespace game
