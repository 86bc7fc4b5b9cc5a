/*
 * Lays out one popup for offers of different kinds and turns the player's choice into an answer.
 * What is fixed for a kind (advert placement, colours, gem price, button text) comes from a table;
 * what differs from offer to offer comes with the `HotelOffer`. `OnCreated` connects the buttons,
 * `Show` then fills the popup for the offer at hand, and a completed choice ends in `Take`, which
 * reports it and closes with the answer. The click handlers keep no offer of their own: they read
 * `Asked()` at the moment of the click.
 */
#include "hotel/OfferPopup.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "economy/CurrencyData.h"
#include "economy/balance/GamePrices.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardedButton.h"
#include "kit/Kit.h"
#include "ui/LocalizedText.h"

namespace game {

/// What all offers of one kind have in common.
struct OfferTerms {
  OfferKind kind;
  const char* placement;
  LocalizationKeys take;                               // on the button
  engine::Color light, deep;                           // behind the picture
  HardPricePointType gems = HardPricePointType::None;  // none: an advert only
  const char* spendPlacement = "";
  InappPopupOpenEvent::OpenSource shop = InappPopupOpenEvent::OpenSource::None;
};

namespace {

// The kind must have a row in the table, since the search result is used without a test;
// `OfferKind::None` has no row. A new kind therefore needs its row before it can be shown or
// reported.
const OfferTerms& TermsOf(OfferKind kind) {
  using Price = HardPricePointType;
  using Source = InappPopupOpenEvent::OpenSource;
  const auto color = engine::Color::FromHex;
  // Built at the first call and kept, so the returned references stay valid. The two boosts leave
  // out the last three fields: their `gems` stays `None`, which makes `ShowButtons` offer an
  // advert only.
  static const OfferTerms terms[] = {
      {OfferKind::Vip, Ads::AD_REWARDED_VIP_CUSTOMER, "vip_popup_welcome"_text, color("#FFE9A8"), color("#FFC62E"),
       Price::vip_customer_price, "vip_customer", Source::Vip_Customer_Popup},
      {OfferKind::Transport, Ads::AD_REWARDED_TRANSPORT_OFFER, "offer_popup_ride"_text, color("#DDF0FF"),
       color("#9CD2FF"), Price::transport_offer_price, "transport", Source::Transport_Offer_Popup},
      {OfferKind::WorkersBoost, Ads::AD_REWARDED_WORKERS_SPEED_UP, "offer_popup_start"_text, color("#D6F0EC"),
       color("#57C0BC")},
      {OfferKind::MoneyBoost, Ads::AD_REWARDED_INCOME_BOOST, "offer_popup_start"_text, color("#E4F8D8"),
       color("#8FDB8A")},
      {OfferKind::MoneyOffer, Ads::AD_REWARDED_INSTANT_REWARD, "offer_popup_take"_text, color("#E4F8D8"),
       color("#8FDB8A"), Price::instant_offer_price, "instant_offer", Source::Instant_Offer_Popup},
      {OfferKind::EventOffer, Ads::AD_REWARDED_EVENT_INSTANT_REWARD, "offer_popup_take"_text, color("#FFE9A8"),
       color("#FFC62E"), Price::event_instant_offer_price, "weapon_box", Source::Weapon_Box},
  };
  return *std::ranges::find(terms, kind, &OfferTerms::kind);
}

}  // namespace

// Reports name an offer by its advert placement, not by its kind, and `amount` travels in the
// event's `price` field.
void ReportOffer(OfferKind kind, RewardOfferState state, float amount) {
  The<GameEventSystem>().Emit(AnalyticsRewardOfferEvent{TermsOf(kind).placement, state, amount});
}

void OfferPopup::Describe(engine::Fields<OfferPopup>& fields) {
  using T = OfferPopup;
  fields.Inherit<PopupBase>().Add<&T::_title>("title").Add<&T::_text>("text").Add<&T::_reward>("reward");
  fields.Add<&T::_time>("time").Add<&T::_stage>("stage").Add<&T::_picture>("picture").Add<&T::_currency>("currency");
  fields.Add<&T::_buttons>("buttons").Add<&T::_free>("free").Add<&T::_eventPoints>("eventPoints");
}

void OfferPopup::OnCreated() {
  PopupBase::OnCreated();
  // The button says whether an advert was watched, and that flag goes unchanged into the answer.
  // The start of an advert is reported separately below, so a click without a later `OfferGet` can
  // be told from a completed offer.
  _buttons->onClick.Add({*this, [this](RewardedButtonWithCurrency&, bool wasWatched) { Take(wasWatched); }});
  _buttons->OnRewardedTryWatch.Add(
      {*this, [this] { ReportOffer(Asked().kind, RewardOfferState::OfferClick, Asked().amount); }});
  // Nothing was watched for a free offer, so its answer has the same `wasWatched = false` as a
  // paid one.
  _free->onClick.Add({*this, [this](SimpleButton&) { Take(false); }});
}

void OfferPopup::Show(const HotelOffer& offer) {
  const OfferTerms& terms = TermsOf(offer.kind);
  _title->SetValue(offer.title);
  _text->SetValue(offer.text);
  _stage->color = terms.light;
  _stage->colorBelow = terms.deep;
  _picture->Show(offer.picture);
  ShowReward(offer);
  ShowButtons(offer);
}

void OfferPopup::ShowReward(const HotelOffer& offer) {
  // The parent is switched, not just the label, so that whatever surrounds the text disappears
  // with it.
  _reward->GetNode().Parent()->SetActive(!offer.reward.empty());
  _reward->SetValue(offer.reward);
  _currency->GetNode().SetActive(offer.currency != Currency::None);
  // Without a currency there is no icon to look up; the picture's node has just been switched off.
  if (offer.currency != Currency::None) {
    _currency->Show(The<CurrencyData>().GetCurrencyIconByPlacement(CurrencyPlacementType::OfferPopup, offer.currency));
  }
  _eventPoints->GetNode().Parent()->SetActive(offer.eventPoints > 0);
  // Written even when hidden: 0 points give "+0", but the parent is inactive then, while 25 points
  // show as "+25".
  _eventPoints->text = "+" + std::to_string(offer.eventPoints);
  _time->GetNode().Parent()->SetActive(offer.time > 0);
  _time->SetValue("soft_boost_popup_time"_text, LocalizedText::TextParams{SecondsToMinutes(offer.time, true, false)});
}

void OfferPopup::ShowButtons(const HotelOffer& offer) {
  // Exactly one of the two button groups is active, whichever was left on before.
  _buttons->GetNode().SetActive(!offer.isFree);
  _free->GetNode().SetActive(offer.isFree);
  // A free offer needs neither prices nor an advert, and must not be counted as a rewarded offer
  // shown.
  if (offer.isFree) return;
  const OfferTerms& terms = TermsOf(offer.kind);
  if (terms.gems == HardPricePointType::None) {
    // Only the advert half of the pair is set up here, as there is no price to give to the other
    // half, which is hidden.
    _buttons->rewardedButton->Initialize(nullptr, terms.placement);
    _buttons->currencyButton->GetNode().SetActive(false);
  } else {
    const auto gems = static_cast<float>(The<GamePrices>().GetHardPriceForPlacement(terms.gems));
    _buttons->Initialize(The<GameSession>(), terms.placement, {Currency::Gem, gems}, terms.spendPlacement, terms.shop);
  }
  _buttons->rewardedButton->label->SetValue(terms.take);
  // Reached by both branches, so adverts with and without a gem alternative are counted alike.
  kit::Kit::Get().publisher.TrackRewardedOfferShown(terms.placement);
}

// The common end of all three ways to get an offer: advert, gems and free. The report comes first,
// while the offer asked for is still the current one; `isTaken` makes the answer count as true for
// the caller.
void OfferPopup::Take(bool wasWatched) {
  ReportOffer(Asked().kind, RewardOfferState::OfferGet, Asked().amount);
  CloseWith({.isTaken = true, .wasWatched = wasWatched});
}

void OfferPopup::OnHide() {
  CanvasGroup()->isInteractable = false;  // a payment made while the popup closes would buy nothing
  PopupBase::OnHide();
}

}  // namespace game
