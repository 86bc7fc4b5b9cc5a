/*
 * Shows the packs of hotel money on a card in the shop or in a popup, and grants the one that is
 * bought. Both first adapt the amounts and then fill their cells from the service; the card fills
 * them again whenever the offers change, while the popup keeps what it showed on opening. A cell
 * holds its own copy of its offer, and the purchase is granted from that copy.
 */
#include "features/offers/soft/SoftOfferPopup.h"

#include "core/NumberFormat.h"
#include "economy/Rewards.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"

namespace game::offers {

// --- One pack ---

void SoftOfferCell::Describe(engine::Fields<SoftOfferCell>& fields) {
  using T = SoftOfferCell;
  fields.Add<&T::offerSize>("offerSize").Add<&T::_amount>("amount").Add<&T::_basePrice>("basePrice");
  fields.Add<&T::_discount>("discount").Add<&T::_buyButton>("buyButton");
}

void SoftOfferCell::OnCreated() { _buyButton->onClick.Add(this, &SoftOfferCell::Buy); }

void SoftOfferCell::OnDisabled() { _buyButton->Deinitialize(); }

void SoftOfferCell::Initialize(bool isInShop) {
  _place = isInShop ? "soft_offer" : "soft_offer_popup";
  _buyButton->Initialize(The<GameSession>(), 0, _place, InappPopupOpenEvent::OpenSource::Soft_offer_popup);
}

// With 50 gems and a discount of 0.2 the button asks for 40 and the old price shows 50. Without a
// discount the old price is hidden, and so is the discount together with its parent node.
void SoftOfferCell::UpdateOffer(const SoftOffer& offer) {
  _offer = offer;
  _amount->SetValue(ToFormatNumber(offer.reward.value));
  _buyButton->UpdateCurrencyValue(offer.ToPay());
  const bool isCheaper = offer.discount > 0;
  _basePrice->GetNode().SetActive(isCheaper);
  _discount->GetNode().Parent()->SetActive(isCheaper);
  _basePrice->SetValue(ToFormatNumber(offer.basePrice));
  _discount->SetValue(ToDiscount(offer.discount));
}

/// Called once the button has taken the gems.
void SoftOfferCell::Buy(SimpleButton&) {
  const Rewards rewards = ToRewards({_offer.reward});
  Hand(rewards, {.place = _place, .fliesLater = true}).Detach();
  // Comes before the reward popup: in Leave, SoftOfferPopup answers and stops being stackable, and
  // that must have happened when the next popup takes its place.
  OnAccepted.Raise(_offer.reward);
  Ask(GrantedRewards{.rewards = rewards, .titleTextKey = "ui_title_reward_window_buy"_text}, Opening::InsteadOf);
}

// --- All three ---

namespace {

void ShowOffers(const std::vector<engine::Ref<SoftOfferCell>>& cells, UIEventTimer& timer) {
  auto& offers = The<SoftOfferService>();
  for (const auto& cell : cells) cell->UpdateOffer(offers.Find(cell->offerSize));
  // The timer gets a function and not a fixed time, so it follows a new period without being set
  // again.
  timer.Initialize([&offers] { return offers.LeftTime(); });
}

}  // namespace

void SoftOfferCard::Describe(engine::Fields<SoftOfferCard>& fields) {
  fields.Add<&SoftOfferCard::_cells>("cells").Add<&SoftOfferCard::_timer>("timer");
}

void SoftOfferCard::OnCreated() {
  for (const auto& cell : _cells) cell->Initialize(true);
  // Done before subscribing, so this refresh doesn't call Update itself; the call at the end fills
  // the cells.
  The<SoftOfferService>().RefreshSoftOffers();
  The<SoftOfferService>().OnOffersUpdated.Add(this, &SoftOfferCard::Update);
  Update();
}

void SoftOfferCard::Update() { ShowOffers(_cells, *_timer); }

void SoftOfferPopup::Describe(engine::Fields<SoftOfferPopup>& fields) {
  using T = SoftOfferPopup;
  fields.Inherit<PopupBase>().Add<&T::_cells>("cells").Add<&T::_topPanel>("topPanel").Add<&T::_timer>("timer");
}

void SoftOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  // Added here and not in Show, so that showing the popup again wouldn't add the handler twice.
  for (const auto& cell : _cells) cell->OnAccepted.Add(this, &SoftOfferPopup::Leave);
}

void SoftOfferPopup::Show(const ShowSoftOffers&) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  for (const auto& cell : _cells) cell->Initialize(false);
  The<SoftOfferService>().RefreshSoftOffers();
  ShowOffers(_cells, *_timer);
}

void SoftOfferPopup::Deinitialize() { _topPanel->Deinitialize(); }

/// A player who was short of money wants to spend it now, so this popup doesn't come back after the reward.
void SoftOfferPopup::Leave(const Price&) {
  // OfferPopup in the service waits for this answer and then sets the cooldown for a purchase
  // instead of the one for a refusal.
  AnswerWith(true);
  SetStackable(false);
}

}  // namespace game::offers
