#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "ui/Cost.h"

namespace ui {

/// The player's money: one balance a currency, kept in the preference with the currency's name and read from there each
/// time. Announce a change on the hotel's bus (CurrencyChangeEvent) before you make it.
class Wallet : public engine::Mortal {
 public:
  /// The starting amounts; throws when a currency stands there twice. Nothing is granted yet.
  explicit Wallet(const std::vector<Price>& initialMoney);

  /// The new balance; also raised when it is the old one.
  engine::Event<Currency, float> OnChange;

  /// Grants the starting amount of each currency that has never had a balance, and tells of it.
  void CheckInitialMoneyAmount(const std::function<void(Currency, float)>& onAddAction);

  float GetValue(Currency currency) const;
  void SetValue(Currency currency, float value);

  void AddCurrency(Currency currency, float value);
  void Accrue(const Price& price) { AddCurrency(price.currency, price.value); }
  /// The prices only.
  void Accrue(const Cost& cost);

  /// Never leaves less than 0, and doesn't ask whether there is enough.
  void Withdraw(Currency currency, float value);
  void Withdraw(const Price& price) { Withdraw(price.currency, price.value); }
  void Withdraw(const Cost& cost);
  /// Whether the balances, rounded, reach the prices.
  bool HasResouces(const Cost& cost) const;
  bool TryWithdraw(const Cost& cost);
  /// Takes as much as there is, and gives what was taken.
  Cost ContinueWithdraw(const Cost& cost);

 private:
  engine::OrderedMap<Currency, float> _initialValues;
};

}  // namespace ui
