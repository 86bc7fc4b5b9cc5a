/*
 * Sells the two lasting products, no adverts and Premium, beside the special offers. MayBuy tells
 * whether the player qualifies, and IsForSale also rules out times when a special offer covers
 * either product. In an open hotel, Watch tells listeners when the result changes, and
 * OfferEachDay brings popups through Offer, which waits for a moment and then calls Show. The
 * functions that take a kind treat everything but Premium as NoAds, so callers must pass one of
 * these two.
 */
#include "features/offers/special/ConstantOffers.h"

#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/store/Purchases.h"
#include "features/offers/special/SpecialOffers.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/TutorialService.h"
#include "kit/Kit.h"

namespace game::offers {

namespace {

using enum InAppShopItemType;
using OpenSource = InappPopupOpenEvent::OpenSource;

// The kit's own premium flag stands for no adverts here; the game's Premium is looked up in
// HasPremium.
bool HasNoAdverts() { return kit::Kit::Get().publisher.IsPremium(); }

/// Premium includes a permanent vehicle, so a player who has one counts as having Premium.
bool HasPremium() {
  const auto& game = The<GameData>();
  return game.IsPremiumEnabled() || game.GetPermanentTransport() != TransportType::None;
}

/// Testers see everything that can still be bought.
bool IsTested() { return Remote().specialOffersDebugOn == 1; }
// A product without a condition counts as reached.
bool IsReached(const std::shared_ptr<ConditionTracker>& condition) {
  return IsTested() || !condition || condition->IsFulFilled();
}

bool WasShownToday(InAppShopItemType kind) {
  const auto& game = The<GameData>();
  // Either mark is enough, so passing midnight doesn't bring the offer back while the session's
  // mark is set.
  if (kind == Premium) return game.WasPremiumShownToday() || game.WasPremiumShownInSession;
  return game.WasNoAdsShownToday() || game.WasNoAdsShownInSession;
}

void NoteShown(InAppShopItemType kind) {
  kind == Premium ? The<GameData>().SetPremiumShownToday() : The<GameData>().SetNoAdsShownToday();
}

}  // namespace

// Needs SpecialOffers, whose data holds the conditions for both products.
ConstantOffers::ConstantOffers() {
  const auto& data = The<SpecialOffers>().Data();
  _noAdsShowCondition = ConditionTracker::CreateNewTracker(The<HotelsController>(), data.noAdsShowCondition);
  _premShowCondition = ConditionTracker::CreateNewTracker(The<HotelsController>(), data.premShowCondition);
}

void ConstantOffers::Follow(GameSession& hotel) {
  Watch(hotel, *this).Detach();
  OfferEachDay(hotel, *this).Detach();
}

/// A player who has bought the game without adverts may buy Premium earlier.
bool ConstantOffers::MayBuy(InAppShopItemType kind) const {
  const bool isNoAdsReached = IsReached(_noAdsShowCondition);
  if (kind == Premium) return !HasPremium() && (IsReached(_premShowCondition) || (isNoAdsReached && HasNoAdverts()));
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  // Without a tutorial service the lesson counts as learned.
  const bool isTaught = IsTested() || !lessons || lessons->WasTutorialCompleted(TutorialStateNew::PlayerUpgrade);
  // Only an enabled Premium matters here: a permanent vehicle alone, which rules out Premium
  // above, doesn't rule out buying no adverts.
  return isNoAdsReached && isTaught && !HasNoAdverts() && !The<GameData>().IsPremiumEnabled();
}

bool ConstantOffers::IsForSale(InAppShopItemType kind) const {
  const InAppShopItemType special = The<SpecialOffers>().ActiveOfferShopItemType();
  // A special offer for one product takes both off sale: while Premium is on special offer, no
  // adverts isn't for sale here either.
  return special != Premium && special != NoAds && MayBuy(kind);
}

bool ConstantOffers::CanShowPrem() const { return IsForSale(Premium); }
bool ConstantOffers::CanShowNoAds() const { return IsForSale(NoAds); }

SpecialOfferType ConstantOffers::TypeOf(InAppShopItemType kind) {
  return kind == Premium ? SpecialOfferType::vip : SpecialOfferType::noads;
}

ProductOffer ConstantOffers::Find(InAppShopItemType kind) {
  const auto& special = The<SpecialOffers>();
  // While a special offer of the same kind runs, its terms replace the regular ones, so the player
  // doesn't see two prices for one product.
  const bool isOnOffer = special.ActiveSettings() && special.ActiveOfferShopItemType() == kind;
  if (isOnOffer) return special.MakeOffer(special.ActiveOfferType());
  return special.MakeOffer(TypeOf(kind), The<Purchases>().GetSpecialIdForInappType(kind));
}

engine::Completion<bool> ConstantOffers::Show(InAppShopItemType kind, OpenSource source, OpenSource purchaseSource) {
  NoteShown(kind);  // whoever opens it himself isn't offered it today
  ProductOffer offer = Find(kind);
  offer.source = source;
  offer.purchaseSource = purchaseSource;
  return Ask(std::move(offer));
}

engine::Task<> ConstantOffers::Watch(GameSession&, ConstantOffers& self) {
  // -1 matches no state, so the first round raises the event in any case. The states go from 0 to
  // 3: no adverts alone is 1, Premium alone 2, both 3.
  for (int known = -1;;) {
    const int now = self.CanShowPrem() * 2 + self.CanShowNoAds();
    if (std::exchange(known, now) != now) self.OnOffersStateChanged.Raise();
    co_await engine::RealSeconds(0.5);
  }
}

engine::Task<> ConstantOffers::OfferEachDay(GameSession& hotel, ConstantOffers& self) {
  // a player who has paid for no adverts may buy Premium earlier, but isn't asked to
  const auto isPremDue = [&self] { return self.MayBuy(Premium) && IsReached(self._premShowCondition); };
  // Taken before the first offer, so that what was available on opening isn't new to the loop
  // below, while what becomes available during that offer still is.
  bool couldPrem = isPremDue(), couldNoAds = self.MayBuy(NoAds);
  // At most one popup comes for the opening, and Premium goes first.
  if (couldPrem && self.CanShowPrem() && !WasShownToday(Premium)) {
    co_await Offer(hotel, self, Premium, true);
  } else if (self.CanShowNoAds() && !WasShownToday(NoAds)) {
    co_await Offer(hotel, self, NoAds, true);
  }
  for (;;) {  // then offers each of them when it first becomes available
    co_await engine::RealSeconds(1);
    const bool canNoAds = self.MayBuy(NoAds), canPrem = isPremDue();
    // These marks only ever turn true, so a product that is lost and regained isn't new again
    // until the next opening. Both are updated before an offer is made: if both products become
    // available in the same round, only Premium is offered, and this loop doesn't come back to no
    // adverts.
    const bool isNoAdsNew = canNoAds && !std::exchange(couldNoAds, canNoAds);
    const bool isPremNew = canPrem && !std::exchange(couldPrem, canPrem);
    if (isPremNew) co_await Offer(hotel, self, Premium, false);
    if (isNoAdsNew && !isPremNew) co_await Offer(hotel, self, NoAds, false);
  }
}

engine::Task<> ConstantOffers::Offer(GameSession& hotel, ConstantOffers& self, InAppShopItemType kind,
                                     bool isAppStart) {
  // Held until the popup is answered, so the pause before the next offer starts only then.
  const Turn turn = co_await Moments::Next(hotel, GameEventType::OfferPopup, self);
  // The player may have bought or seen it meanwhile, or a special offer may have come.
  if (!self.IsForSale(kind) || WasShownToday(kind)) co_return;
  co_await Show(kind, isAppStart ? OpenSource::App_Start : OpenSource::First_Unlock, OpenSource::Special_offer_popup);
}

}  // namespace game::offers
