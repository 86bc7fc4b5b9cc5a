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

/// Why a balance changes, for the reports and for the eye.
struct MoneyReason {
  std::string place;               // a short label in lower case
  engine::Ref<engine::Node> from;  // icons fly from here to the counter
  float iconScale = 1;
  bool endsInFlight = false;  // the flight counts as over once the icons have left their place
  bool fliesLater = false;    // a popup that is still to come lets the icons fly
  bool triggersPiggyBank = false;
  std::string source;
};

/// The player's money: one balance a currency, kept in the preference with the currency's name and read from there each
/// time. Each change is announced in the open hotel before it happens (CurrencyChangeEvent). A listener that fails
/// costs a log line, never the money.
class Wallet : public engine::Mortal {
 public:
  /// The starting amounts; throws when a currency stands there twice. Nothing is granted yet.
  explicit Wallet(const std::vector<Price>& initialMoney);

  /// The new balance; also raised when it is the old one.
  engine::Event<Currency, float> OnChange;

  /// Grants the starting amount of each currency that has never had a balance.
  void GrantInitialMoney();

  float GetValue(Currency currency) const;
  /// For tests and for taking over old saves: nobody is told why.
  void SetValue(Currency currency, float value);

  /// Done when the icons have landed; at once without any.
  engine::Completion<bool> Accrue(const Price& price, const MoneyReason& reason);
  void Accrue(const Cost& cost, const MoneyReason& reason);

  /// Whether the balances, rounded, reach the prices.
  bool HasResouces(const Cost& cost) const;
  /// Takes all of it or nothing.
  bool TryWithdraw(const Cost& cost, const MoneyReason& reason);
  bool TryWithdraw(const Price& price, const MoneyReason& reason) { return TryWithdraw(Cost{{price}, {}}, reason); }
  /// Takes as much as there is, and gives what was taken.
  Cost ContinueWithdraw(const Cost& cost, const MoneyReason& reason);

 private:
  void Announce(const Price& change, const MoneyReason& reason, bool hasIcons = false) const;

  engine::OrderedMap<Currency, float> _initialValues;
};

}  // namespace game
