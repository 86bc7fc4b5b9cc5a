#pragma once

#include <vector>

#include "economy/balance/IngameOfferData.h"
#include "engine/task/Task.h"
#include "features/hotel_offers/HotelOffersController.h"

namespace game::hotel_offers {

/// Lends vehicles in the hotel, for an advert or a few gems: one stands near the player, now here and now there. What
/// was bought decides which.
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
  bool _isAsking = false;  // the player thinks about it
  TransportType _offered = TransportType::None;
  std::vector<TransportType> _used;  // since everyone had its turn
  float _timer = 0;                  // seconds since the last offer
};

}  // namespace game::hotel_offers
