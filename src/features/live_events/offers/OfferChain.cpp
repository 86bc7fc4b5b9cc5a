/*
 * Names the fields under which the chain, its offers and the kits of the hunts are read from the
 * data, and tells which of them must be there.
 */
#include "features/live_events/offers/OfferChain.h"

#include "engine/data/Fields.h"

namespace game::live_events {

void EventOffer::Describe(engine::Fields<EventOffer>& fields) {
  using T = EventOffer;
  fields.Add<&T::step>("step").Required().Add<&T::minutes>("minutes").Required().Add<&T::discount>("discount");
  // Both followers are required, so the end of a chain has to be stated in the data.
  fields.Add<&T::usualProduct>("usualProduct").Required().Add<&T::ifBought>("ifBought").Required();
  fields.Add<&T::ifNot>("ifNot").Required().Add<&T::canBeRepeated>("canBeRepeated");
}

void OfferChain::Describe(engine::Fields<OfferChain>& fields) {
  using T = OfferChain;
  // Without `pause` the default of one minute stays.
  fields.Add<&T::first>("first").Required().Add<&T::pause>("pause").Add<&T::offers>("offers").Required();
}

void EventKit::Describe(engine::Fields<EventKit>& fields) {
  fields.Add<&EventKit::product>("product").Required().Add<&EventKit::picture>("picture").Required();
}

}  // namespace game::live_events
