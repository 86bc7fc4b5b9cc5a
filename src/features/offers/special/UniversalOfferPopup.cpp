#include "features/offers/special/UniversalOfferPopup.h"

#include "core/GameEventSystem.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"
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

void UniversalOfferPopup::Show(const ShowOffer& question) {
  _offer = question.productId.empty() ? ConstantOffers::Find(_kind) : question;
  const ShowOffer& offer = _offer;
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  const auto* settings = The<SpecialOffers>().Data().GetSpecialOfferSettings(offer.type);
  ReportPopup("offer_shown", offer.type, offer.source);
  if (offer.purchaseSource != InappPopupOpenEvent::OpenSource::None) {
    The<GameEventSystem>().Emit(InappPopupOpenEvent{offer.productId, PopupType(), offer.purchaseSource,
                                                    std::string(engine::ToName(offer.type))});
  }
  _buyButton->Initialized(offer.productId);
  ShowDiscount(settings);
  const Product* product = The<Purchases>().Find(offer.productId);
  ShowInRows(_rows, product ? RewardsOf(*product) : Rewards(), CurrencyPlacementType::InappPopups);
  ShowLook(offer);
}

void UniversalOfferPopup::ShowDiscount(const SpecialOfferSettings* settings) {
  auto& offers = The<SpecialOffers>();
  _timer->GetNode().SetActive(settings != nullptr);
  _discount->GetNode().Parent()->SetActive(settings != nullptr);
  _oldPrice->GetNode().SetActive(settings != nullptr);
  if (!settings) return;
  _timer->Initialize([&offers] { return offers.OfferLeftTime(); });
  _discount->SetValue(fmt::format("-{:.0f}%", settings->discountValue * 100));
  _oldPrice->SetValue(The<Purchases>().GetPrice(settings->GetDefaultProductId()));
}

void UniversalOfferPopup::ShowLook(const ShowOffer& offer) {
  const auto& data = The<SpecialOffers>().Data();
  const OfferLook* look = data.GetVisualScheme(offer.type);
  if (!look) return engine::LogError("Visual scheme not found");
  const auto* settings = data.GetSpecialOfferSettings(offer.type);
  _title->SetValue(settings && settings->key ? settings->key : look->title);
  _title->Text().material.outline = look->outline;
  _text->GetNode().SetActive(static_cast<bool>(look->text));
  _text->SetValue(look->text);
  _awning->look = look->awning;
  _stage->color = look->rays;
  _stage->colorBelow = look->raysEdge;
  _picture->Show(look->picture);
}

engine::Task<> UniversalOfferPopup::Buy() {
  const ShowOffer offer = _offer;
  _buyButton->SetInteractable(false);
  ReportPopup("offer_purchase_attempt", offer.type, offer.source);
  const Sale sale = co_await The<Cashier>().Buy(offer.productId);
  _wasOfferBought = sale == Sale::Bought || sale == Sale::Restored;
  ReportPopup(_wasOfferBought ? "offer_purchase_success" : "offer_purchase_fail", offer.type, offer.source);
  _buyButton->SetInteractable(true);
  if (_wasOfferBought) CloseWith(true);
}

void UniversalOfferPopup::OnHide() {
  if (!_wasOfferBought && !std::exchange(_isTold, true)) ReportPopup("offer_closed", _offer.type, _offer.source);
  PopupBase::OnHide();
}

void UniversalOfferPopup::Deinitialize() { _topPanel->Deinitialize(); }

}  // namespace game::offers
