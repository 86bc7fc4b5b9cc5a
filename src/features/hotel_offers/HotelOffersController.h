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

/// A place in the scene where an offer can appear, beside the paths that the player takes.
class OfferPlace : public engine::Component {
 public:
  static void Describe(engine::Fields<OfferPlace>&) {}
  OfferPoint* Offer() const { return GetNode().GetBelow<OfferPoint>(); }
};

/// Finds places for the offers that appear in the hotel: one new offer at a time, near the player, never two in sight.
class HotelOffersController : public engine::Component {
 public:
  engine::Ref<IngameOfferController> ingameOfferController;
  engine::Ref<TransportController> transportController;

  static void Describe(engine::Fields<HotelOffersController>& fields);
  void Initialize(GameSession& session);

  /// No other offer has just appeared, and no popup would hide a new one.
  bool IsQuiet() const;
  /// The place nearest to the player from which no offer but `own` is in sight. Null when there is none, or while he
  /// stands on it.
  OfferPlace* FindPlace(const OfferPoint* own) const;
  OfferPoint& Place(OfferPlace& place) const;

 private:
  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<OfferPlace>> _places;
  double _lastNews = 0;  // game time at which the last offer appeared
};

}  // namespace game::hotel_offers
