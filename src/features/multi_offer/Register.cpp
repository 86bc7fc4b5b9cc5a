#include "engine/data/ConfigTypes.h"
#include "features/multi_offer/MultiOfferPopup.h"
#include "hotel/Feature.h"

/// Offers several packs side by side for a while, one of them for an advert.
namespace game::multi_offer {

void Register(Feature& feature) {
  engine::RegisterConfig<MultiOfferData>("MultiOffer");
  feature.Service<MultiOfferService>();
  feature.WhenHotelOpens(RunOffer);
  RegisterPopup<MultiOfferPopup>("MultiOfferPopup", "Popups/MultiOffer");
  feature.ForDevelopersInHotel({{"MultiOffer", [] { Ask(ShowMultiOffer{}, Opening::Once); }}});
  engine::RegisterComponent<MultiOfferButton>("MultiOfferButton");
  engine::RegisterComponent<MultiOfferCell>("MultiOfferCell");
}

}  // namespace game::multi_offer
