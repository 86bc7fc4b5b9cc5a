/*
 * Fills the popup from one ProductOffer and runs its purchase. Show stores the offer in _offer,
 * and the reports, button, rewards, discount and look are then all taken from it. Buy is a
 * coroutine that reports the attempt and the result, and closes the popup with true only after a
 * sale. OnHide reports a close that no sale came before.
 */
#include "features/offers/special/UniversalOfferPopup.h"

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/ui/Image.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/OfferReports.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"

namespace game::offers {

void UniversalOfferPopup::Describe(engine::Fields<UniversalOfferPopup>& fields) {
  using T = UniversalOfferPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel").Add<&T::_title>("title").Add<&T::_text>("text");
  fields.Add<&T::_discount>("discount").Add<&T::_oldPrice>("oldPrice").Add<&T::_awning>("awning");
  fields.Add<&T::_stage>("stage").Add<&T::_picture>("picture").Add<&T::_timer>("timer").Add<&T::_rows>("rows");
  fields.Add<&T::_buyButton>("buyButton").Add<&T::_kind>("kind");
}

void UniversalOfferPopup::OnCreated() {
  PopupBase::OnCreated();
  _buyButton->onClick.Add({*this, [this](SimpleButton&) { Buy().Detach(); }});
  _timer->onTimerCompleted.Add({*this, [this] { _buyButton->SetInteractable(false); }});
}

void UniversalOfferPopup::Show(const ProductOffer& question) {
  // An empty product id means that the caller named no offer, so the constant one for _kind is
  // shown. Everything below reads _offer, not the argument.
  _offer = question.productId.empty() ? ConstantOffers::Find(_kind) : question;
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  ReportPopup("offer_shown", _offer);
  if (_offer.purchaseSource != InappPopupOpenEvent::OpenSource::None) {
    The<GameEventSystem>().Emit(InappPopupOpenEvent{_offer.productId, PopupType(), _offer.purchaseSource, _offer.name});
  }
  _buyButton->Initialized(_offer.productId);
  ShowDiscount();
  const Product* product = The<Purchases>().Find(_offer.productId);
  // A product that the store list doesn't know gives empty rewards instead of a null access.
  ShowInRows(_rows, product ? RewardsOf(*product) : Rewards(), CurrencyPlacementType::InappPopups);
  ShowLook(_offer.look);
}

void UniversalOfferPopup::ShowDiscount() {
  const bool isForAWhile = static_cast<bool>(_offer.timeLeft);
  _timer->GetNode().SetActive(isForAWhile);
  // The parent is switched rather than the text itself, so that whatever surrounds the discount
  // disappears with it.
  _discount->GetNode().Parent()->SetActive(isForAWhile);
  _oldPrice->GetNode().SetActive(isForAWhile);
  if (!isForAWhile) return;
  _timer->Initialize(_offer.timeLeft);
  _discount->SetValue(ToDiscount(_offer.discount));
  _oldPrice->SetValue(The<Purchases>().GetPrice(_offer.usualProductId));
}

void UniversalOfferPopup::ShowLook(const OfferLook& look) {
  _title->SetValue(look.title);
  _title->Text().material.outline = look.outline;
  _text->GetNode().SetActive(static_cast<bool>(look.text));
  _text->SetValue(look.text);
  _awning->look = look.awning;
  _stage->color = look.rays;
  _stage->colorBelow = look.raysEdge;
  _picture->Show(look.picture);
}

engine::Task<> UniversalOfferPopup::Buy() {
  // Buy keeps its own copy, as Show may replace _offer while the store is working; the attempt and
  // the result are thus reported for the same offer.
  const ProductOffer offer = _offer;
  _buyButton->SetInteractable(false);
  ReportPopup("offer_purchase_attempt", offer);
  const Sale sale = co_await The<Cashier>().Buy(offer.productId);
  // A restored purchase counts as a sale too.
  _wasOfferBought = sale == Sale::Bought || sale == Sale::Restored;
  ReportPopup(_wasOfferBought ? "offer_purchase_success" : "offer_purchase_fail", offer);
  _buyButton->SetInteractable(true);
  if (_wasOfferBought) CloseWith(true);
}

void UniversalOfferPopup::OnHide() {
  // The exchange lets only the first hiding without a sale report; later ones find _isTold set.
  if (!_wasOfferBought && !std::exchange(_isTold, true)) ReportPopup("offer_closed", _offer);
  PopupBase::OnHide();
}

void UniversalOfferPopup::Deinitialize() { _topPanel->Deinitialize(); }

}  // namespace game::offers
