#include "hotel/hud/MoneyCounter.h"

#include <algorithm>

#include "core/NumberFormat.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "hotel/hud/CounterMoneyFlightHandler.h"
#include "hotel/hud/CountersRegistry.h"
#include "hotel/hud/IconSwitcher.h"
#include "hotel/tutorial/TutorialService.h"

namespace game {

namespace {

constexpr auto kTokensOpen = TutorialStateNew::PlayerUpgrade;

Saved<bool> WasUsed(Currency currency) {
  return Saved<bool>("WasCurrencyUsed_" + std::to_string(static_cast<int>(currency)));
}

}  // namespace

void MoneyCounter::Describe(engine::Fields<MoneyCounter>& fields) {
  fields.Add<&MoneyCounter::amount>("amount").Add<&MoneyCounter::plus>("plus");
  fields.Add<&MoneyCounter::_currency>("currency").Add<&MoneyCounter::disableBeforeUse>("disableBeforeUse");
}

void MoneyCounter::Initialize() {
  _isInitialized = true;
  if (auto* counters = ServiceLocator<CountersRegistry>::Get()) counters->RegisterCounter(*this);
  _moneyFlightHandler = GetNode().GetBelow<CounterMoneyFlightHandler>(true);
  if (_moneyFlightHandler) {
    _moneyFlightHandler->Initialize([this](float value) { OnMoneyChange(value); });
    _moneyFlightHandler->OnAllLanded.Remove(this, &MoneyCounter::CheckAmount);
    _moneyFlightHandler->OnAllLanded.Add(this, &MoneyCounter::CheckAmount);
  }
  if (auto* tutorials = ServiceLocator<TutorialService>::Get()) {
    tutorials->OnTutorialMainPartCompleted.Remove(this, &MoneyCounter::CheckVisible);
    tutorials->OnTutorialMainPartCompleted.Add(this, &MoneyCounter::CheckVisible);
  }
  ShowCurrency();
}

void MoneyCounter::Deinitialize() {
  if (!_isInitialized) return;
  if (_moneyFlightHandler) _moneyFlightHandler->Deinitialize();
  if (auto* counters = ServiceLocator<CountersRegistry>::Get()) counters->UnregisterCounter(*this);
  _isInitialized = false;
}

void MoneyCounter::ForceSetCurrency(game::Currency currency) {
  if (currency == _currency) return;
  _currency = currency;
  if (_isInitialized) ShowCurrency();
}

void MoneyCounter::ShowMoneyOf(HotelId hotel) {
  if (!IsInitialized()) Initialize();
  if (The<CurrencyData>().IsSoftCurrency(_currency)) ForceSetCurrency(The<HotelsData>().GetCurrencyByHotel(hotel));
  SetInteractivity(false);
}

void MoneyCounter::ShowCurrency() {
  for (auto* icon : GetNode().GetAllBelow<CurrencyIconSwitcher>(true)) {
    icon->Initialize(_currency);
  }
  CheckAmount();
  CheckVisible({});
}

/// Tokens wait for what they are good for, other currencies for the first of them.
void MoneyCounter::CheckVisible(TutorialStateNew) {
  if (!_isInitialized) return;
  bool isVisible = !disableBeforeUse || WasUsed(_currency).Get();
  if (_currency == game::Currency::Token) {
    const auto* tutorials = ServiceLocator<TutorialService>::Get();
    isVisible = !tutorials || tutorials->WasTutorialCompleted(kTokensOpen);
  }
  GetNode().SetActive(isVisible);
}

bool MoneyCounter::TryUpdateValue(game::Currency currency, float valueBefore, float value,
                                  const MoneyFlightInfo* info) {
  if (currency != _currency) return false;
  const float newValue = std::max(valueBefore + value, 0.0f);
  if (info) {
    _moneyFlightHandler->CreateFlight(currency, valueBefore, newValue, *info);
  } else {
    OnMoneyChange(newValue);
  }
  return true;
}

void MoneyCounter::OnMoneyChange(float value) {
  ForceSetValue(value - _withheld);
  if (value <= 0 || WasUsed(_currency).Get()) return;
  WasUsed(_currency).Set(true);
  CheckVisible({});
}

void MoneyCounter::ForceSetValue(float value) { amount->text = ToFormatBalance(value); }

void MoneyCounter::CheckAmount() {
  if (_isInitialized) OnMoneyChange(The<Wallet>().GetValue(_currency));
}

void MoneyCounter::SetInteractivity(bool isOn) {
  if (auto* button = GetNode().Get<engine::Button>()) button->isInteractable = isOn;
  if (plus) plus->SetActive(isOn);
}

}  // namespace game
