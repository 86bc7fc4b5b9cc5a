/*
 * Shows the packs of the multi-offer side by side and lets the player buy them or earn them with
 * an advert or gems. The button on the HUD asks for the popup, whose `Show` creates a cell for
 * each active pack. A cell picks its look from the type of its pack, then waits for a click that
 * leads to `Buy` or `GrantRewarded`. Cells, popup and button share the state of
 * `MultiOfferService`.
 */
#include "features/multi_offer/MultiOfferPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "economy/ReactiveData.h"
#include "economy/balance/GamePrices.h"
#include "economy/store/Cashier.h"
#include "features/multi_offer/Reports.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::multi_offer {

namespace {

using PackType = MultiOfferData::PackType;

MultiOfferService& Service() { return The<MultiOfferService>(); }

// A product the store doesn't know counts as 0. If that is the usual price, no pack can be cheaper
// than it, so no struck-out price appears.
double PriceOf(const std::string& productId) {
  const kit::Product* product = kit::Kit::Get().store.Find(productId);
  return product ? product->price : 0;
}

}  // namespace

// --- A pack ---

void MultiOfferCell::Describe(engine::Fields<MultiOfferCell>& fields) {
  using T = MultiOfferCell;
  fields.Add<&T::_header>("header").Add<&T::_previewPicture>("previewPicture").Add<&T::_rewardsRoot>("rewardsRoot");
  fields.Add<&T::_pricesRoot>("pricesRoot").Add<&T::_purchasedMark>("purchasedMark");
  fields.Add<&T::_discountRoot>("discountRoot").Add<&T::_discountValue>("discountValue");
  fields.Add<&T::_purchaseButton>("purchaseButton").Add<&T::_priceBefore>("priceBefore");
  fields.Add<&T::_rewardedButton>("rewardedButton").Add<&T::_rewardCell>("rewardCell").Add<&T::_later>("later");
}

void MultiOfferCell::OnCreated() {
  _purchaseButton->onClick.Add({*this, [this](SimpleButton&) { Buy().Detach(); }});
  // One button serves both ways to pay: `wasWatched` is true after an advert and false after a
  // payment in gems.
  _rewardedButton->onClick.Add(
      {*this, [this](RewardedButtonWithCurrency&, bool wasWatched) { GrantRewarded(wasWatched); }});
}

void MultiOfferCell::Initialize(const MultiOfferData::Pack& pack) {
  // Kept as a copy, because the click handlers need the pack long after this call.
  _pack = pack;
  // Without a look, the picture and the header stay as they are in the prefab.
  if (const auto* look = Service().Data().FindLook(pack.productId)) {
    _previewPicture->Initialize(look->previewPicture);
    _header->SetValue(look->headerText);
  }
  const bool isForMoney = pack.type == PackType::IAP;
  // Only packs for money can count as bought. A rewarded pack therefore stays bright and without
  // the mark, however often it is taken.
  const bool isBought = isForMoney && Service().Purchased().IsPurchased(pack.productId);
  _purchasedMark->SetActive(isBought);
  _discountRoot->SetActive(isForMoney && !isBought);
  _pricesRoot->SetActive(isForMoney && !isBought);
  _rewardedButton->GetNode().SetActive(pack.type == PackType::Rewarded);
  GetNode().Need<engine::Group>().alpha = isBought ? 0.5f : 1;
  // Has to follow the `SetActive` calls above: `SetupProduct` reads the state of `_discountRoot`
  // and narrows it.
  if (isForMoney) SetupProduct();
  if (pack.type == PackType::Rewarded) SetupRewardedView();
  ShowRewards();
}

void MultiOfferCell::SetupProduct() {
  _purchaseButton->Initialized(_pack.productId);
  // Compares the store's prices and not the configured discount: 4.99 against 9.99 shows the old
  // price, while equal prices hide both it and the discount.
  const bool isCheaper = PriceOf(_pack.productId) < PriceOf(_pack.productIdWithoutDiscount);
  _priceBefore->GetNode().SetActive(isCheaper);
  // `IsActiveSelf` carries over the choice made in `Initialize`. This line can switch the discount
  // off but not on, so a pack that is already bought doesn't get it back.
  _discountRoot->SetActive(_discountRoot->IsActiveSelf() && isCheaper);
  _priceBefore->Initialized(_pack.productIdWithoutDiscount);
  _discountValue->text = ToDiscount(_pack.discount);
}

void MultiOfferCell::SetupRewardedView() {
  const int gems = The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::multi_offer_rw);
  _rewardedButton->Initialize(The<GameSession>(), Ads::AD_REWARDED_MULTI_OFFER,
                              {Currency::Gem, static_cast<float>(gems)}, "MultiOfferRW",
                              CurrencyButton::OpenSource::Multi_offer_popup);
  // Subscribed so that the note and the button can change places while the popup is open, when an
  // event begins or ends.
  _subscriptions.Add(The<ReactiveData>().ActiveModularEventConfig.Subscribe({this, &MultiOfferCell::FollowEvent}));
}

/// Shows a note in place of the button until the event whose tools the pack contains has begun: tools bought earlier
/// would be lost then.
void MultiOfferCell::FollowEvent(const std::shared_ptr<ModularEventConfig>& event) {
  // A single reward that comes too early is enough to hold back the whole pack, since its rewards
  // are handed out together.
  const bool isTooEarly = std::ranges::any_of(Service().Data().rvRewards, [&event](const auto& reward) {
    const auto currency = engine::FromName<Currency>(reward.first);
    // Rewards that aren't currencies, or aren't tied to an event, don't hold the pack back.
    if (!currency || !The<CurrencyData>().IsEventCurrency(*currency)) return false;
    // With no event running, any event currency is too early. With one running, its own tools and
    // victory points pass, but those of another event still block the pack.
    return !event || (*currency != event->tools && *currency != event->victoryPoints);
  });
  _rewardedButton->GetNode().SetActive(!isTooEarly);
  _later->SetActive(isTooEarly);
}

void MultiOfferCell::ShowRewards() {
  // Adds cells without removing earlier ones, so a second `Initialize` would show each reward
  // twice. The popup calls it once for each new cell.
  for (const auto& [name, count] : Service().RewardsOf(_pack)) {
    Create<RewardCell>(_rewardCell, *_rewardsRoot).Initialize(name, count, CurrencyPlacementType::MultiOfferPopup);
  }
}

/// Called once the advert was watched or the gems are paid. The pack can be had again and again.
void MultiOfferCell::GrantRewarded(bool wasWatched) {
  // The rewards are the same for an advert and for gems; only the reported source differs.
  Hand(Service().Data().rvRewards,
       {.place = "multi_offer_reward", .from = *_rewardsRoot, .source = wasWatched ? "ad_reward" : "hard"})
      .Detach();
}

engine::Task<> MultiOfferCell::Buy() {
  // Inactive while the store is busy, so that a second tap doesn't start another purchase of the
  // same pack.
  _purchaseButton->SetState(SimpleButton::ButtonState::Inactive);
  ReportSale("offer_purchase_attempt", _pack.productId);
  // Waits for the store. Any result other than `Bought`, a cancelled purchase included, is
  // reported as a failure.
  const bool isBought = co_await The<Cashier>().Buy(_pack.productId) == Sale::Bought;
  ReportSale(isBought ? "offer_purchase_success" : "offer_purchase_fail", _pack.productId);
  // Active again whatever the result, so a purchase that failed can be retried.
  _purchaseButton->SetState(SimpleButton::ButtonState::Active);
  // Goes by the service's record, as `Initialize` does, and not by the result of this sale. The
  // cell then looks the same now and when the popup is next opened.
  if (Service().Purchased().IsPurchased(_pack.productId)) {
    _pricesRoot->SetActive(false);
    _discountRoot->SetActive(false);
    _purchasedMark->SetActive(true);
  }
}

// --- The popup ---

void MultiOfferPopup::Describe(engine::Fields<MultiOfferPopup>& fields) {
  using T = MultiOfferPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel").Add<&T::_closeButton>("closeButton");
  fields.Add<&T::_timer>("timer").Add<&T::_cells>("cells").Add<&T::_cell>("cell");
}

void MultiOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  _closeButton->onClick.Add({*this, [this] {
                               The<UIController>().PopupManager().RemovePopupFromStack(PopupType());
                               Close();
                             }});
}

void MultiOfferPopup::Show(const ShowMultiOffer& question) {
  The<GameEventSystem>().Emit(InappPopupOpenEvent{"multioffer", PopupType(), question.source, ""});
  ReportPopup("offer_shown", question.source);
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  _timer->Initialize([] { return Service().TimeLeft(); });
  // The cells follow the order of the document. An empty list opens the popup without packs.
  for (const auto& pack : Service().Data().activeOffers) Create<MultiOfferCell>(_cell, *_cells).Initialize(pack);
  PopIn(*_cells);
}

void MultiOfferPopup::Deinitialize() {
  _topPanel->Deinitialize();
  // Takes the source from the question that opened the popup, so this report can be matched with
  // "offer_shown".
  ReportPopup("offer_closed", Asked().source);
}

// --- On the HUD ---

void MultiOfferButton::OnCreated() {
  // Without the service there is no offer to follow: the button gets no click handler, and the
  // calls below, which need the service, are skipped.
  if (!ServiceLocator<MultiOfferService>::IsRegistered()) return;
  GetNode().Need<engine::Button>().onClick.Add(
      {*this, [] { Ask(ShowMultiOffer{InappPopupOpenEvent::OpenSource::Ingame_Screen}, Opening::Once); }});
  Follow(Service().IsActive, [] { return Service().TimeLeft(); });
}

}  // namespace game::multi_offer
