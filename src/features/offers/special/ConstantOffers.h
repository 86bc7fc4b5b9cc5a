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

/// Premium, and the game without adverts: once unlocked, they are for sale until the player has them. The popup of each
/// opens by itself at most once a day.
class ConstantOffers : public engine::Mortal {
 public:
  ConstantOffers();

  /// Premium or the game without adverts is for sale now, or no longer.
  engine::Event<> OnOffersStateChanged;

  /// Call it with every hotel that opens.
  void Follow(GameSession& hotel);

  /// Both are false while a special offer sells one of them for less.
  bool CanShowPrem() const;
  bool CanShowNoAds() const;

  static SpecialOfferType TypeOf(InAppShopItemType kind);
  /// The cheapest way to buy this: a running special offer, or else the usual product of the shop.
  static ProductOffer Find(InAppShopItemType kind);
  /// Opens the popup for it. True when it was bought.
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
