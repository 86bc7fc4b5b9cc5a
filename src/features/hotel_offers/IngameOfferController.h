#pragma once

#include <memory>
#include <optional>

#include "core/ICondition.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/task/Task.h"
#include "features/hotel_offers/HotelOffersController.h"

namespace game::hotel_offers {

/// Offers money now and then: sooner to a player who has bought nothing for a while, or can't pay for what he wants.
/// The money stays until he takes it, and moves along with him.
class IngameOfferController : public engine::Component {
 public:
  std::shared_ptr<ICondition> offerSpawnCondition;  // only matters before the hotel's first prestige

  static void Describe(engine::Fields<IngameOfferController>& fields);
  void OnUpdate() override;
  void OnDisabled() override;

  void Initialize(GameSession& session);

 private:
  const IngameOfferData::IngameOfferInfo& Settings() const;
  void FollowPlayer();
  bool IsRested() const;
  void CheckCanShow();
  void Show(OfferPlace& place, const Price& worth);
  std::optional<Price> GetWorth() const;
  engine::Task<> OfferMoney();

  engine::Ref<GameSession> _session;
  engine::Ref<HotelOffersController> _offers;
  engine::Ref<OfferPoint> _offer;
  const IngameOfferData::MoneyOfferIconByPrice* _look = nullptr;  // of the offer
  Price _reward;
  bool _isOpen = false;    // may appear in this hotel
  bool _isAsking = false;  // the offer's popup is open
  float _sinceOffer = 0;   // seconds
  float _sinceUpgrade = 0;
};

}  // namespace game::hotel_offers
