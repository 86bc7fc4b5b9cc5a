/*
 * Keeps each balance as a float preference under the currency's name and reads it back from there,
 * so no second copy in memory can go stale. Grants, gains and payments all end in SetValue, which
 * stores the amount before it raises OnChange. The starting amounts wait in _initialValues until
 * CheckInitialMoneyAmount hands them out.
 */
#include "ui/Wallet.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdlib>

#include "core/CloudPlayerPrefs.h"
#include "engine/base/Math.h"

namespace ui {

namespace {

std::string KeyOf(Currency currency) { return std::string(engine::ToName(currency)); }

/// The seven digits that a float means, without the noise behind them.
double ToDecimal(float value) { return std::strtod(fmt::format("{:.7g}", value).c_str(), nullptr); }

}  // namespace

Wallet::Wallet(const std::vector<Price>& initialMoney) {
  for (const Price& price : initialMoney) {
    if (_initialValues.Contains(price.currency)) {
      throw std::logic_error("two starting amounts of " + KeyOf(price.currency));
    }
    _initialValues[price.currency] = price.value;
  }
}

void Wallet::CheckInitialMoneyAmount(const std::function<void(Currency, float)>& onAddAction) {
  for (const auto& [currency, amount] : _initialValues) {
    // The key decides, not the amount: a balance that was spent down to 0 still has its key and
    // isn't granted again.
    if (core::CloudPlayerPrefs::HasKey(KeyOf(currency))) continue;
    SetValue(currency, amount);
    if (onAddAction) onAddAction(currency, amount);
  }
}

float Wallet::GetValue(Currency currency) const { return core::CloudPlayerPrefs::GetFloat(KeyOf(currency)); }

void Wallet::SetValue(Currency currency, float value) {
  core::CloudPlayerPrefs::SetFloat(KeyOf(currency), value);
  OnChange.Raise(currency, value);
}

void Wallet::AddCurrency(Currency currency, float value) { SetValue(currency, GetValue(currency) + value); }

void Wallet::Accrue(const Cost& cost) {
  for (const Price& price : cost.prices) Accrue(price);
}

void Wallet::Withdraw(Currency currency, float value) {
  SetValue(currency, std::max(0.0f, GetValue(currency) - value));
}

void Wallet::Withdraw(const Cost& cost) {
  for (const Price& price : cost.prices) Withdraw(price);
}

bool Wallet::HasResouces(const Cost& cost) const {
  return std::ranges::all_of(cost.prices, [this](const Price& price) {
    // The balance is rounded but the price isn't: 9.6 counts as 10 and meets a price of 10.
    // Withdraw then stops at 0 instead of -0.4.
    return price.value <= engine::RoundHalfEven(GetValue(price.currency));
  });
}

bool Wallet::TryWithdraw(const Cost& cost) {
  if (!HasResouces(cost)) return false;
  Withdraw(cost);
  return true;
}

Cost Wallet::ContinueWithdraw(const Cost& cost) {
  Cost taken;
  for (const Price& price : cost.prices) {
    const double balance = ToDecimal(GetValue(price.currency));
    // A negative price counts as 0 and takes nothing. With a balance of 50 and a price of 80 the
    // rest is 0, and 50 is noted as taken.
    const double rest = std::max(0.0, balance - ToDecimal(std::max(0.0f, price.value)));
    SetValue(price.currency, static_cast<float>(rest));
    taken.prices.push_back({price.currency, static_cast<float>(balance - rest)});
  }
  return taken;
}

}  // namespace ui
