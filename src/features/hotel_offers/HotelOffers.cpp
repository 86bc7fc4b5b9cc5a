#include "features/hotel_offers/HotelOffersController.h"
#include "features/hotel_offers/IngameOfferController.h"
#include "features/hotel_offers/TransportController.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"

/// What the hotel itself has to offer while one walks through it: money, and vehicles.
namespace game::hotel_offers {
namespace {

engine::Task<> Open(GameSession& hotel) {
  if (auto* offers = hotel.GetNode().GetBelow<HotelOffersController>()) offers->Initialize(hotel);
  co_return;
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<HotelOffersController>("HotelOffersController");
  engine::RegisterComponent<IngameOfferController>("IngameOfferController");
  engine::RegisterComponent<OfferPlace>("OfferPlace");
  engine::RegisterComponent<TransportController>("TransportController");
  feature.WhenHotelOpens(Open);
}

}  // namespace game::hotel_offers
