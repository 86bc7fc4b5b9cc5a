#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/OfferPoint.h"

namespace game {
class GameSession;
}
namespace game::hotel_offers {
class IngameOfferController;
class TransportController;

/// A place of the scene where something may wait for the player, beside his ways.
class OfferPlace : public engine::Component {
 public:
  static void Describe(engine::Fields<OfferPlace>&) {}
  OfferPoint* Offer() const { return GetNode().GetBelow<OfferPoint>(); }
};

/// What a hotel has to offer while one walks through it: one new thing at a time, near the player, never two in sight.
class HotelOffersController : public engine::Component {
 public:
  engine::Ref<IngameOfferController> ingameOfferController;
  engine::Ref<TransportController> transportController;

  static void Describe(engine::Fields<HotelOffersController>& fields);
  void Initialize(GameSession& session);

  /// Nothing else is new to the player, and no popup hides what would appear.
  bool IsQuiet() const;
  /// The nearest to the player from which no offer is seen but `own`. None while he would find himself on it.
  OfferPlace* FindPlace(const OfferPoint* own) const;
  OfferPoint& Place(OfferPlace& place) const;

 private:
  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<OfferPlace>> _places;
  double _lastNews = 0;  // time of the game
};

}  // namespace game::hotel_offers
