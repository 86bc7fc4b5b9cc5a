#pragma once

#include <vector>

#include "economy/balance/IngameOfferData.h"
#include "engine/task/Task.h"
#include "features/hotel_offers/HotelOffersController.h"

namespace game::hotel_offers {

/// Lends vehicles in the hotel, mostly for an advert or a few gems: one at a time stands near the player, in changing
/// places. Purchases in the hotels unlock them.
class TransportController : public engine::Component {
 public:
  static void Describe(engine::Fields<TransportController>&) {}
  void OnUpdate() override;

  void Initialize(GameSession& session);

 private:
  void CheckTransportUnlock();
  void CreateOffer();
  engine::Task<> OfferRide();
  void UseTransport();
  TransportType ChooseOffer();

  engine::Ref<GameSession> _session;
  engine::Ref<HotelOffersController> _offers;
  engine::Ref<OfferPoint> _offer;
  bool _isAsking = false;  // the offer's popup is open
  TransportType _offered = TransportType::None;
  std::vector<TransportType> _used;  // offered already in this round through all vehicles
  float _timer = 0;                  // seconds towards the next offer
};

}  // namespace game::hotel_offers
