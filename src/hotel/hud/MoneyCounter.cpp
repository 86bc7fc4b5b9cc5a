/*
 * Keeps a text in step with one currency's wallet balance, less what is withheld and what flying
 * icons have yet to deliver. Initialize subscribes the counter and draws the balance; after that,
 * TryUpdateValue either launches a flight, whose landings redraw the number, or changes the number
 * directly. Both ways lead to OnMoneyChange, which also records that the player has had the
 * currency. _flying and _landed are running totals shared by overlapping flights, and
 * ForgetFlights sets both back to 0.
 */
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
constexpr float kRest = 0.5f;  // seconds without a change, after which the balance counts as settled

// The key holds the enum's number, so renumbering Currency would attach saved flags to other
// currencies.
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
    _moneyFlightHandler->Initialize([this](float landed) {
      _landed = landed;
      OnMoneyChange(The<Wallet>().GetValue(_currency));
    });
    // Initialize may run again on the same counter, so each handler is removed before it is added;
    // otherwise one event would call it twice.
    _moneyFlightHandler->OnAllLanded.Remove(this, &MoneyCounter::ForgetFlights);
    _moneyFlightHandler->OnAllLanded.Add(this, &MoneyCounter::ForgetFlights);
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
  _flying = _landed = 0;  // the flying icons belonged to the previous currency
  // Before Initialize only the field changes, and Initialize draws the new currency later.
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

/// Hides tokens until the player has learnt to spend them. With `disableBeforeUse`, hides any other currency until the
/// player has had some.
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
  if (info) {
    // The gain comes from the wallet, which must already hold the new balance, and not from
    // `value`. With 100 before, 150 now and 30 from an earlier flight, this flight runs from 30 to
    // 80. `info` needs a flight handler, which IsAnimatedUpdate tells.
    const float gain = The<Wallet>().GetValue(currency) - valueBefore;
    const float flying = std::exchange(_flying, _flying + gain);
    _moneyFlightHandler->CreateFlight(currency, flying, _flying, *info);
  } else {
    OnMoneyChange(std::max(valueBefore + value, 0.0f));
  }
  return true;
}

/// Shows the balance without what flying icons are still bringing.
void MoneyCounter::OnMoneyChange(float value) {
  // With a balance of 150, 50 flying and 20 landed, this gives 150 - 30 = 120. The inner limit
  // keeps a surplus of landed money from raising the number.
  const float counted = std::max(value - _withheld - std::max(_flying - _landed, 0.0f), 0.0f);
  // A live _run means that the last change was under kRest ago, so this must be read before Kill.
  // The new timer formats the number once more as settled.
  amount->text = ToFormatBalance(counted, _run.IsAlive());
  _run.Kill();
  _run = engine::CallAfter(*this, kRest, [this, counted] { amount->text = ToFormatBalance(counted); });
  // Tests the balance and not the number shown, so money still in flight already counts as had.
  if (value <= 0 || WasUsed(_currency).Get()) return;
  WasUsed(_currency).Set(true);
  CheckVisible({});
}

void MoneyCounter::ForgetFlights() {
  _flying = _landed = 0;
  CheckAmount();
}

void MoneyCounter::ForceSetValue(float value) {
  // A pending timer would otherwise replace this number with the last balance.
  _run.Kill();
  amount->text = ToFormatBalance(value);
}

void MoneyCounter::CheckAmount() {
  if (!_isInitialized) return;
  // Without a live timer, OnMoneyChange formats the number as settled at once.
  _run.Kill();
  OnMoneyChange(The<Wallet>().GetValue(_currency));
}

void MoneyCounter::SetInteractivity(bool isOn) {
  if (auto* button = GetNode().Get<engine::Button>()) button->isInteractable = isOn;
  if (plus) plus->SetActive(isOn);
}

}  // namespace game
