#pragma once

#include <string>
#include <vector>

#include "economy/Cost.h"
#include "engine/base/Event.h"
#include "engine/task/Task.h"

namespace engine {
class Node;
}

namespace game {

/// Why a balance changes, for the reports; how that is shown; whether it fills the piggy bank.
struct MoneyReason {
  std::string place;               // a short label, such as "mail"
  engine::Ref<engine::Node> from;  // icons fly from here to the counter
  float iconScale = 1;
  bool endsInFlight = false;  // `Accrue` is done once the icons have left, not when they land
  bool fliesLater = false;    // no icons now: a popup that opens later shows them flying
  bool triggersPiggyBank = false;
  std::string source;
};

/// The player's money: one balance for each currency, kept in the preference with the currency's name and read from
/// there each time. Each change is announced in the open hotel before it happens (CurrencyChangeEvent). A listener that
/// fails costs a log line, never the money.
class Wallet : public engine::Mortal {
 public:
  /// Takes the starting amounts, but grants nothing yet. Throws when a currency is listed twice.
  explicit Wallet(const std::vector<Price>& initialMoney);

  /// The new balance; raised even when it hasn't changed.
  engine::Event<Currency, float> OnChange;

  /// Grants the starting amount of each currency that has never had a balance.
  void GrantInitialMoney();

  float GetValue(Currency currency) const;
  /// For tests: no reason is announced.
  void SetValue(Currency currency, float value);

  /// Done when the icons have landed; at once when there are none.
  engine::Completion<bool> Accrue(const Price& price, const MoneyReason& reason);
  void Accrue(const Cost& cost, const MoneyReason& reason);

  /// Whether the balances, rounded to whole numbers, cover the prices.
  bool HasResouces(const Cost& cost) const;
  /// Takes all of it or nothing.
  bool TryWithdraw(const Cost& cost, const MoneyReason& reason);
  bool TryWithdraw(const Price& price, const MoneyReason& reason) { return TryWithdraw(Cost{{price}, {}}, reason); }
  /// Takes as much as there is, and returns what was taken.
  Cost ContinueWithdraw(const Cost& cost, const MoneyReason& reason);

 private:
  void Announce(const Price& change, const MoneyReason& reason, bool hasIcons = false) const;

  engine::OrderedMap<Currency, float> _initialValues;
};

}  // namespace game
