/*
 * Shows the amount of one currency and hides the counter until that currency matters. Initialize
 * registers the counter and connects it to the money flights and the tutorial; after that, changes
 * arrive through TryUpdateValue and the flight handler, and both lead to OnMoneyChange. A saved
 * flag for each currency remembers that the player has had some of it.
 */
#include "ui/MoneyCounter.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "startup/GameData.h"
#include "tutorial/TutorialService.h"
#include "ui/CounterMoneyFlightHandler.h"
#include "ui/CountersRegistry.h"
#include "ui/IconSwitcher.h"
#include "ui/Wallet.h"

namespace ui {

namespace {

constexpr auto kTokensOpen = tutorial::TutorialStateNew::PlayerUpgrade;

// The saved key contains the number of the enum value, so renumbering the currencies would give
// their flags to others.
std::string UsedKey(Currency currency) { return "WasCurrencyUsed_" + std::to_string(static_cast<int>(currency)); }

}  // namespace

void MoneyCounter::Describe(engine::Fields<MoneyCounter>& fields) {
  fields.Add<&MoneyCounter::amount>("amount").Add<&MoneyCounter::plus>("plus");
  fields.Add<&MoneyCounter::_currency>("currency").Add<&MoneyCounter::disableBeforeUse>("disableBeforeUse");
}

void MoneyCounter::Initialize(std::shared_ptr<startup::GameData> gameData) {
  _gameData = std::move(gameData);
  if (auto* counters = core::ServiceLocator<CountersRegistry>::Get()) counters->RegisterCounter(*this);
  _moneyFlightHandler = GetNode().GetBelow<CounterMoneyFlightHandler>(true);
  if (_moneyFlightHandler) {
    _moneyFlightHandler->Initialize([this](float value) { OnMoneyChange(value); }, _gameData);
    // Removing first keeps a single subscription when Initialize runs again.
    _moneyFlightHandler->OnAllLanded.Remove(this, &MoneyCounter::CheckAmount);
    _moneyFlightHandler->OnAllLanded.Add(this, &MoneyCounter::CheckAmount);
  }
  if (auto* tutorials = core::ServiceLocator<tutorial::TutorialService>::Get()) {
    tutorials->OnTutorialMainPartCompleted.Remove(this, &MoneyCounter::CheckVisible);
    tutorials->OnTutorialMainPartCompleted.Add(this, &MoneyCounter::CheckVisible);
  }
  ShowCurrency();
}

void MoneyCounter::Deinitialize() {
  if (!_gameData) return;
  if (_moneyFlightHandler) _moneyFlightHandler->Deinitialize();
  if (auto* counters = core::ServiceLocator<CountersRegistry>::Get()) counters->UnregisterCounter(*this);
  _gameData.reset();
}

void MoneyCounter::ForceSetCurrency(ui::Currency currency) {
  if (currency == _currency) return;
  _currency = currency;
  // Before Initialize there is no game data to show, so the currency is only stored and Initialize
  // shows it.
  if (_gameData) ShowCurrency();
}

void MoneyCounter::ShowCurrency() {
  for (auto* icon : GetNode().GetAllBelow<CurrencyIconSwitcher>(true)) {
    icon->Initialize(_currency, *_gameData->currencyData);
  }
  CheckAmount();
  CheckVisible({});
}

/// Tokens wait for what they are good for, other currencies for the first of them.
void MoneyCounter::CheckVisible(tutorial::TutorialStateNew) {
  // The tutorial event stays subscribed after Deinitialize, which has dropped the game data.
  if (!_gameData) return;
  bool isVisible = !disableBeforeUse || core::CloudPlayerPrefs::GetInt(UsedKey(_currency)) == 1;
  // For tokens the completed tutorial replaces both disableBeforeUse and the saved flag.
  if (_currency == ui::Currency::Token) {
    const auto* tutorials = core::ServiceLocator<tutorial::TutorialService>::Get();
    isVisible = !tutorials || tutorials->WasTutorialCompleted(kTokensOpen);
  }
  GetNode().SetActive(isVisible);
}

// The value is a change, not a total: 50 before and -80 give 0, not -30. With flight info the
// handler gets both amounts and reports back through OnMoneyChange. False means that the counter
// shows another currency.
bool MoneyCounter::TryUpdateValue(ui::Currency currency, float valueBefore, float value, const MoneyFlightInfo* info) {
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
  ForceSetValue(value);
  if (value <= 0 || core::CloudPlayerPrefs::GetInt(UsedKey(_currency)) == 1) return;
  // Has to be saved before CheckVisible, which reads it. Later calls stop above, so this happens
  // once for a currency.
  core::CloudPlayerPrefs::SetInt(UsedKey(_currency), 1);
  CheckVisible({});
}

void MoneyCounter::ForceSetValue(float value) { amount->text = core::ToFormatNumberWithoutDotAfterThousand(value); }

// Takes the amount from the wallet, so that the counter agrees with it once all flights have
// landed.
void MoneyCounter::CheckAmount() {
  if (_gameData) OnMoneyChange(_gameData->wallet->GetValue(_currency));
}

void MoneyCounter::SetInteractivity(bool isOn) {
  if (auto* button = GetNode().Get<engine::Button>()) button->isInteractable = isOn;
  if (plus) plus->SetActive(isOn);
}

}  // namespace ui
