/*
 * Buttons that carry a price in game currency or in real money. `CurrencyButton` follows the
 * wallet to show whether the player can pay, and on a click either withdraws the price or leads to
 * the shop through `OpenShop`. `ButtonWithPrice` only displays: it asks the store again every
 * second until a price arrives.
 */
#include "hotel/hud/CurrencyButton.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/store/Purchases.h"
#include "economy/store/ShopCards.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "ui/Popup.h"

namespace game {

namespace {

// A currency that no section sells gives `None`.
InAppShopItemType SectionOf(Currency currency) {
  if (The<CurrencyData>().IsSoftCurrency(currency)) return InAppShopItemType::CashPack;
  if (currency == Currency::Token) return InAppShopItemType::TicketsPack;
  return currency == Currency::Gem ? InAppShopItemType::GemPack : InAppShopItemType::None;
}

}  // namespace

bool OpenShop(Currency currency, InappPopupOpenEvent::OpenSource source) {
  if (!CanAsk<VisitShop>()) return false;
  if (scrollShop && !scrollShop.IsOwnerGone()) {
    scrollShop(SectionOf(currency));  // the shop is open already
  } else if (!IsComing<VisitShop>()) {
    // A shop that is already on its way gets no second request; the caller still hears true.
    Ask(VisitShop{source, SectionOf(currency)}, Opening::InsteadOf);
  }
  return true;
}

void CurrencyButton::Describe(engine::Fields<CurrencyButton>& fields) {
  fields.Inherit<SimpleButton>().Add<&CurrencyButton::icon>("icon");
  fields.Add<&CurrencyButton::redirectToShop>("redirectToShop");
}

void CurrencyButton::Initialize(Currency currency, GameSession& session, int currencyAmount, std::string spendPlacement,
                                OpenSource place) {
  // Drops an earlier subscription, so a button that is initialized again listens only once.
  // `_session` doubles as the sign that there is one.
  Deinitialize();
  _session = session;
  _currency = currency;
  _placement = std::move(spendPlacement);
  _place = place;
  if (icon) icon->Initialize(currency, CurrencyPlacementType::OfferPopup);
  The<Wallet>().OnChange.Add(this, &CurrencyButton::CheckState);
  // Comes last, because it checks the balance of the currency that was set above.
  UpdateCurrencyValue(currencyAmount);
}

void CurrencyButton::Deinitialize() {
  if (_session) The<Wallet>().OnChange.Remove(this, &CurrencyButton::CheckState);
  _session = nullptr;
}

void CurrencyButton::UpdateCurrencyValue(int amount) {
  _targetValue = amount;
  label->SetValue(ToFormatNumber(amount));
  CheckState(_currency, The<Wallet>().GetValue(_currency));
}

void CurrencyButton::CheckState(Currency changed, float balance) {
  auto* brick = GetNode().Get<Brick>();
  if (changed != _currency || !brick) return;
  // The look is remembered once, before the first change, so that it can be put back. At a price
  // of 50, a balance of 49 shows `NotEnough` and 50 restores the saved look.
  if (!_look) _look = brick->look;
  brick->look = balance < static_cast<float>(_targetValue) ? BrickLook::NotEnough : *_look;
}

void CurrencyButton::OnClick() {
  const Price price{_currency, static_cast<float>(_targetValue)};
  const bool isEnough = The<Wallet>().GetValue(_currency) >= price.value;
  // The withdrawal can fail even after the check; the click then goes on as if the balance were
  // too low, and `onClick` isn't raised.
  if (isEnough && The<Wallet>().TryWithdraw(price, {.place = _placement})) return SimpleButton::OnClick();
  if (!redirectToShop) return OnClickWithInsufficientBalance.Raise();
  OnRedirectedToShop.Raise();
  if (!OpenShop(_currency, _place)) PlaySound(SoundType::purchase_inability);
}

// --- A price in real money ---

void ButtonWithPrice::Describe(engine::Fields<ButtonWithPrice>& fields) {
  fields.Inherit<SimpleButton>().Add<&ButtonWithPrice::loader>("loader");
}

void ButtonWithPrice::Initialized(std::string productId) {
  _productId = std::move(productId);
  ShowPrice();
}

void ButtonWithPrice::ShowPrice() {
  const std::string price = The<Purchases>().GetPrice(_productId);
  // An empty price means that the store doesn't know it yet: the label gives way to the loader,
  // and `OnUpdate` keeps asking.
  _shouldLoadPrice = price.empty();
  // Restarting the clock on every attempt keeps the attempts a second apart.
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

}  // namespace game
