#pragma once

#include <memory>

#include "economy/InAppShopItemType.h"
#include "engine/task/Task.h"
#include "features/offers/special/SpecialOffersData.h"
#include "hotel/ConditionTracker.h"

namespace game {
class GameSession;
}
namespace game::offers {

/// Premium, and the game without adverts: always for sale, from some point on and until the player has them. Each day
/// one of them comes before the player once by itself.
class ConstantOffers : public engine::Mortal {
 public:
  ConstantOffers();

  /// Something is for sale now, or no longer.
  engine::Event<> OnOffersStateChanged;

  /// With every hotel.
  void Follow(GameSession& hotel);

  /// None of them while a special offer sells one for less.
  bool CanShowPrem() const;
  bool CanShowNoAds() const;

  static SpecialOfferType TypeOf(InAppShopItemType kind);
  /// What the player pays least for: a running special offer, or what the shop sells as this.
  static ProductOffer Find(InAppShopItemType kind);
  /// The popup with what the shop sells as this. True when it was bought.
  static engine::Completion<bool> Show(InAppShopItemType kind, InappPopupOpenEvent::OpenSource source,
                                       InappPopupOpenEvent::OpenSource purchaseSource);

  /// Whether the player may buy it at all; special offers ask this.
  bool MayBuy(InAppShopItemType kind) const;

 private:
  static engine::Task<> OfferEachDay(GameSession& hotel, ConstantOffers& self);
  static engine::Task<> Watch(GameSession& hotel, ConstantOffers& self);
  static engine::Task<> Offer(GameSession& hotel, ConstantOffers& self, InAppShopItemType kind, bool isAppStart);
  bool IsForSale(InAppShopItemType kind) const;

  std::shared_ptr<ConditionTracker> _noAdsShowCondition, _premShowCondition;
};

}  // namespace game::offers
