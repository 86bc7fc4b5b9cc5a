#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {
class GameSession;
}
namespace game::hotel_offers {

/// A vehicle that waits for a rider.
class TransportOfferPoint : public engine::Component {
 public:
  engine::Ref<engine::Node> scaleRoot;  // the vehicle stands here
  engine::Ref<ActivateZone> zone;

  static void Describe(engine::Fields<TransportOfferPoint>& fields);
  void Show(const IngameOfferData::TransportInfo& vehicle);
  /// Shrinks, and is gone.
  void Hide();
};

/// Lends vehicles in the hotel: one stands near the player, now here and now there. What was bought decides which.
class TransportController : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Node>> places;

  static void Describe(engine::Fields<TransportController>& fields);
  void OnUpdate() override;

  void Initialize(GameSession& session);

 private:
  void CheckTransportUnlock();
  void CreateOffer();
  void UseTransport();
  TransportType ChooseOffer();
  engine::Node* FindNearestPlace() const;

  engine::Ref<GameSession> _session;
  engine::Ref<TransportOfferPoint> _offer;
  TransportType _offered = TransportType::None;
  std::vector<TransportType> _used;  // since everyone had its turn
  float _timer = 0;                  // seconds since the last offer
};

}  // namespace game::hotel_offers
