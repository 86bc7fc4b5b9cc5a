#pragma once

#include "core/ReactiveProperty.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/PlayerSkinType.h"
#include "features/multi_offer/MultiOfferData.h"
#include "features/multi_offer/PurchasedOffers.h"

namespace game {
class GameSession;
}
namespace game::multi_offer {

struct ShowMultiOffer {
  InappPopupOpenEvent::OpenSource source = InappPopupOpenEvent::OpenSource::None;
};

/// Says whether the offer runs, and remembers what was bought of it.
class MultiOfferService : public engine::Mortal {
 public:
  MultiOfferService();

  ReactiveProperty<bool> IsActive;

  const MultiOfferData& Data() const { return _data; }
  const PurchasedOffers& Purchased() const { return _purchased; }
  engine::TimeSpan TimeLeft() const;
  /// What is in a pack, or was when it was bought.
  Rewards RewardsOf(const MultiOfferData::Pack& pack) const;

  bool CanBegin() const;
  bool IsOver() const;

 private:
  bool IsEverythingPurchased() const;
  bool IsSkinOffered(PlayerSkinType skin) const;
  void Cashier_OnPurchaseComplete(std::string productId, bool isRestored);

  MultiOfferData _data;
  PurchasedOffers _purchased;
};

/// Follows the offer as long as the hotel is open.
engine::Task<> RunOffer(GameSession& hotel);

}  // namespace game::multi_offer
