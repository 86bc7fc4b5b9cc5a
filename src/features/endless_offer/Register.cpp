#include "economy/ReactiveData.h"
#include "economy/store/Goods.h"
#include "engine/data/ConfigTypes.h"
#include "features/endless_offer/EndlessOfferPopup.h"
#include "hotel/Feature.h"

/// A chain of free and paid gifts that never ends while it is offered.
namespace game::endless_offer {
namespace {

/// Empty while the popup is open, as the player sees the gift arrive there.
Rewards Show(const std::string& productId) {
  const auto& offer = The<EndlessOfferService>();
  return offer.flightStart ? Rewards() : offer.FindBought(productId).rewards;
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<EndlessOfferData>("EndlessOffer");
  feature.Service<EndlessOfferService>();
  feature.WhenHotelOpens(PresentOffers);
  feature.ForDevelopersInHotel({{"EndlessOffer", [] { The<ReactiveData>().StartEndlessOfferWithCheat.Notify(); }}});
  RegisterGoods("EndlessOffer", {.show = Show, .grant = [](const std::string& productId, const std::string&) {
                                   The<EndlessOfferService>().HandOver(productId);
                                 }});
  RegisterPopup<EndlessOfferPopup>("EndlessOfferPopup", "Popups/EndlessOffer");
  engine::RegisterComponent<EndlessOfferButton>("EndlessOfferButton");
  engine::RegisterComponent<GiftCell>("EndlessOfferGift");
}

}  // namespace game::endless_offer
