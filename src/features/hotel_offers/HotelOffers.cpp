/*
 * Registers the parts that place offers in the hotel and starts them when a hotel opens. Open
 * finds the controller in the scene, and its Initialize sets up the money and the vehicle offers
 * in turn.
 */
#include "economy/progress/GameData.h"
#include "features/hotel_offers/HotelOffersController.h"
#include "features/hotel_offers/IngameOfferController.h"
#include "features/hotel_offers/TransportController.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"

/// Offers that appear on the floor of the hotel while the player walks through it: money, and vehicles.
namespace game::hotel_offers {
namespace {

engine::Task<> Open(GameSession& hotel) {
  // A hotel whose scene has no controller simply has no offers.
  if (auto* offers = hotel.GetNode().GetBelow<HotelOffersController>()) offers->Initialize(hotel);
  co_return;
}

// --- For developers ---

void LendVehicle(int type) {
  constexpr float kSeconds = 180;
  // The number is cast as it is, so it has to be one of the values of TransportType.
  The<PlayerService>().TransportController().OverrideTransport(static_cast<TransportType>(type), kSeconds, false);
}

void SwitchOwnVehicle() {
  GameData& game = The<GameData>();
  // Whatever vehicle the player owns is removed, and the next call gives a Segway, not the former
  // one.
  const bool hasOne = game.GetPermanentTransport() != TransportType::None;
  game.SetPermanentTransport(hasOne ? TransportType::None : TransportType::Segway);
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<HotelOffersController>("HotelOffersController");
  engine::RegisterComponent<IngameOfferController>("IngameOfferController");
  engine::RegisterComponent<OfferPlace>("OfferPlace");
  engine::RegisterComponent<TransportController>("TransportController");
  feature.WhenHotelOpens(Open);
  feature.ForDevelopers({{"ApplyTransport", 1, LendVehicle}, {"SetPermanentTransport", SwitchOwnVehicle}});
}

}  // namespace game::hotel_offers
