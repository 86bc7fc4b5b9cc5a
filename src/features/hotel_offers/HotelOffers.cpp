#include "features/hotel_offers/TransportController.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"

/// What the hotel itself has to offer while one walks through it. So far vehicles, for nothing.
namespace game::hotel_offers {
namespace {

engine::Task<> Open(GameSession& hotel) {
  if (auto* vehicles = hotel.GetNode().GetBelow<TransportController>()) vehicles->Initialize(hotel);
  co_return;
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<TransportController>("TransportController");
  engine::RegisterComponent<TransportOfferPoint>("TransportOfferPoint");
  feature.WhenHotelOpens(Open);
}

}  // namespace game::hotel_offers
