/*
 * Holds two buttons that show a price, and the way from a lack of currency to the shop.
 * CurrencyButton follows the wallet to show whether the balance is enough, and on a click either
 * pays or sends the player to the shop. ButtonWithPrice shows a price in real money and asks for
 * it again until the store has one.
 */
#include "ui/CurrencyButton.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "store/Purchases.h"
#include "ui/CurrencyEvents.h"
#include "ui/UIController.h"
#include "ui/Wallet.h"

namespace ui {

namespace {

store::InAppShopItemType SectionOf(Currency currency, const CurrencyData& data) {
  if (data.IsSoftCurrency(currency)) return store::InAppShopItemType::CashPack;
  return currency == Currency::Gem ? store::InAppShopItemType::GemPack : store::InAppShopItemType::None;
}

}  // namespace

// Returns false, with nothing opened or hidden, when there is no session, no UIController or no
// template for the shop, so that the caller can respond in another way.
bool OpenShop(Currency currency, store::InappPopupOpenEvent::OpenSource source) {
  const auto* session = core::ServiceLocator<startup::GameSession>::Get();
  if (!session || !UIController::Instance) return false;
  PopupManager& popups = UIController::Instance->PopupManager();
  if (!popups.HasTemplate(PopupType::InAppPopup)) return false;
  const auto data = std::make_shared<store::InappShopPopupData>();
  data->source = source;
  data->targetSection = SectionOf(currency, *session->GameData->currencyData);
  popups.AddTopPopupToStack();
  // The lambda shares ownership of the data, which thus lives until the shop has been initialized,
  // however late that is.
  popups.HideCurrentAndShow(PopupType::InAppPopup, [data](PopupBase& shop) { shop.Initialize(data); });
  return true;
}

void CurrencyButton::Describe(engine::Fields<CurrencyButton>& fields) {
  fields.Inherit<SimpleButton>().Add<&CurrencyButton::icon>("icon");
  fields.Add<&CurrencyButton::redirectToShop>("redirectToShop");
}

void CurrencyButton::Initialize(Currency currency, startup::GameSession& session, int currencyAmount,
                                std::string spendPlacement, OpenSource place) {
  // Leaves the wallet of the former session first, so that a second Initialize doesn't listen
  // twice.
  Deinitialize();
  _session = session;
  _currency = currency;
  _placement = std::move(spendPlacement);
  _place = place;
  if (icon) icon->Initialize(currency, *session.GameData->currencyData, CurrencyPlacementType::OfferPopup);
  session.GameData->wallet->OnChange.Add(this, &CurrencyButton::CheckState);
  // Comes last, because it reads the session and the currency set above.
  UpdateCurrencyValue(currencyAmount);
}

void CurrencyButton::Deinitialize() {
  if (_session) _session->GameData->wallet->OnChange.Remove(this, &CurrencyButton::CheckState);
  _session = nullptr;
}

void CurrencyButton::UpdateCurrencyValue(int amount) {
  _targetValue = amount;
  label->SetValue(core::ToFormatNumber(amount));
  // A new price can change the look while the balance stays the same, so the check can't wait for
  // the wallet. Needs a session, so call it only between Initialize and Deinitialize.
  CheckState(_currency, _session->GameData->wallet->GetValue(_currency));
}

void CurrencyButton::CheckState(Currency changed, float balance) {
  auto* brick = GetNode().Get<Brick>();
  if (changed != _currency || !brick) return;
  // Remembers the brick's own look before NotEnough first replaces it. With a price of 50, a
  // balance of 49 shows NotEnough, and 50 brings the own look back.
  if (!_look) _look = brick->look;
  brick->look = balance < static_cast<float>(_targetValue) ? BrickLook::NotEnough : *_look;
}

void CurrencyButton::OnClick() {
  Wallet& wallet = *_session->GameData->wallet;
  const float balance = wallet.GetValue(_currency);
  const Price price{_currency, static_cast<float>(_targetValue)};
  // The balance is read anew rather than judged by the look. The sound is played only if the shop
  // didn't open.
  if (balance < price.value) {
    if (!redirectToShop) return OnClickWithInsufficientBalance.Raise();
    OnRedirectedToShop.Raise();
    if (!OpenShop(_currency, _place)) PlaySound(SoundType::purchase_inability);
    return;
  }
  // With a balance of 120 and a price of 50, the event carries -50 and 120, the balance before the
  // withdrawal below. The base class handles the click only once the price is paid.
  _session->Events->Emit(
      CurrencyChangeEvent{.place = _placement, .currency = _currency, .amount = -price.value, .amountBefore = balance});
  wallet.Withdraw(price);
  SimpleButton::OnClick();
}

// --- A price in real money ---

void ButtonWithPrice::Describe(engine::Fields<ButtonWithPrice>& fields) {
  fields.Inherit<SimpleButton>().Add<&ButtonWithPrice::loader>("loader");
}

void ButtonWithPrice::Initialized(std::shared_ptr<const store::Purchases> purchases, std::string productId) {
  _purchases = std::move(purchases);
  _productId = std::move(productId);
  ShowPrice();
}

void ButtonWithPrice::ShowPrice() {
  const std::string price = _purchases->GetPrice(_productId);
  // An empty price means that the store doesn't know it yet: the loader takes the label's place,
  // and OnUpdate tries again after a second. Each try restarts the count.
  _shouldLoadPrice = price.empty();
  _currentCheckTime = 0;
  label->GetNode().SetActive(!_shouldLoadPrice);
  if (loader) loader->SetActive(_shouldLoadPrice);
  if (!_shouldLoadPrice) label->SetValue(price);
}

void ButtonWithPrice::OnUpdate() {
  constexpr float kCheckTime = 1;
  if (!_shouldLoadPrice) return;
  _currentCheckTime += engine::App::Get().time.delta;
  if (_currentCheckTime >= kCheckTime) ShowPrice();
}

}  // namespace ui
