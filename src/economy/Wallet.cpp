/*
 * Keeps the balances in the preferences and moves money in a fixed order: a change is announced
 * while the old balance still stands, then the new one is stored, then OnChange is raised.
 * Payments go through RestOf, which subtracts decimal values, while income is plain addition.
 * Listeners run inside Tell, so one that fails is logged and the balance is stored all the same.
 * Given a start point and an open hotel, Accrue also sends off icons, and their end fulfils the
 * completion it returned.
 */
#include "economy/Wallet.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "core/CloudPlayerPrefs.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/MoneySourceTarget.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"

namespace game {

namespace {

std::string KeyOf(Currency currency) { return std::string(engine::ToName(currency)); }

/// Rounds a float to its seven significant digits. From a million up it stays as it is.
double ToDecimal(float value) {
  // Going through text turns the float 0.1 into the double 0.1 instead of 0.10000000149, so RestOf
  // subtracts amounts without the float's tail.
  return std::abs(value) < 1e6f ? std::strtod(fmt::format("{:.7g}", value).c_str(), nullptr) : value;
}

/// The balance after a payment. It always drops by at least the smallest step that a float can show, so that nothing is
/// free for very rich players.
float RestOf(float balance, float payment) {
  if (payment <= 0) return balance;
  const auto rest = static_cast<float>(ToDecimal(balance) - ToDecimal(payment));
  // At 100000000 floats are 8 apart: paying 1 would round back to the same balance, so the next
  // lower float, 99999992, is taken. A payment above the balance ends at 0.
  return std::max(0.0f, std::min(rest, std::nextafter(balance, 0.0f)));
}

/// An exception in a listener must stop neither the payment nor what the caller does after it. Returns false when there
/// was one.
bool Tell(const std::function<void()>& listeners) {
  try {
    listeners();
    return true;
  } catch (const std::exception& error) {
    engine::LogError("A listener failed while a balance changed: {}", error.what());
    return false;
  }
}

}  // namespace

Wallet::Wallet(const std::vector<Price>& initialMoney) {
  for (const Price& price : initialMoney) {
    if (_initialValues.Contains(price.currency)) {
      throw std::logic_error("two starting amounts of " + KeyOf(price.currency));
    }
    _initialValues[price.currency] = price.value;
  }
}

void Wallet::GrantInitialMoney() {
  for (const auto& [currency, amount] : _initialValues) {
    // A balance of 0 has a key too, so a player who has spent everything isn't granted money
    // again.
    if (!CloudPlayerPrefs::HasKey(KeyOf(currency)))
      Accrue({currency, amount}, {.place = PlaceOf(MoneySourceTarget::Initial)});
  }
}

float Wallet::GetValue(Currency currency) const { return CloudPlayerPrefs::GetFloat(KeyOf(currency)); }

void Wallet::SetValue(Currency currency, float value) {
  CloudPlayerPrefs::SetFloat(KeyOf(currency), value);
  Tell([&] { OnChange.Raise(currency, value); });
}

void Wallet::Announce(const Price& change, const MoneyReason& reason, bool hasIcons) const {
  auto* hotel = ServiceLocator<GameEventSystem>::Get();
  if (!hotel || change.value == 0) return;
  Tell([&] {
    hotel->Emit(CurrencyChangeEvent{.place = reason.place,
                                    .currency = change.currency,
                                    .amount = change.value,
                                    .amountBefore = GetValue(change.currency),
                                    .shouldUseAnimation = hasIcons,
                                    .triggerPiggyBank = reason.triggersPiggyBank,
                                    .source = reason.source});
  });
}

engine::Completion<bool> Wallet::Accrue(const Price& price, const MoneyReason& reason) {
  auto* hotel = ServiceLocator<GameEventSystem>::Get();
  const bool hasIcons = reason.from && hotel;
  const float before = GetValue(price.currency);
  Announce(price, reason, hasIcons || reason.fliesLater);
  // The balance is read afresh, since a listener to the announcement may have changed it and
  // `before` would undo that.
  SetValue(price.currency, GetValue(price.currency) + price.value);

  const engine::Completion<bool> landed;
  if (!hasIcons) {
    landed.Set(true);
    return landed;
  }
  const auto flight = std::make_shared<MoneyFlightInfo>();
  flight->flightStartPoint = reason.from;
  flight->useCurrentWindow = !reason.endsInFlight;
  flight->scale = reason.iconScale;
  flight->flightEndAction = [landed] { landed.Set(true); };
  const bool isOnItsWay = Tell([&] { hotel->Emit(MoneyFlightEvent{price.currency, price.value, before, flight}); });
  // Without this a caller could wait forever for icons that a failed listener never launched.
  if (!isOnItsWay) landed.Set(true);
  return landed;
}

void Wallet::Accrue(const Cost& cost, const MoneyReason& reason) {
  for (const Price& price : cost.prices) Accrue(price, reason);
}

bool Wallet::HasResouces(const Cost& cost) const {
  return std::ranges::all_of(cost.prices, [this](const Price& price) {
    // A balance of 4.6 counts as 5 and covers a price of 5, and RestOf then stops at 0; 4.5 rounds
    // to 4 and doesn't. One negative price makes the whole cost unaffordable.
    return price.value >= 0 && price.value <= engine::RoundHalfEven(GetValue(price.currency));
  });
}

bool Wallet::TryWithdraw(const Cost& cost, const MoneyReason& reason) {
  if (!HasResouces(cost)) return false;
  for (const Price& price : cost.prices) {
    Announce(price * -1, reason);
    SetValue(price.currency, RestOf(GetValue(price.currency), price.value));
  }
  return true;
}

Cost Wallet::ContinueWithdraw(const Cost& cost, const MoneyReason& reason) {
  Cost taken;
  for (const Price& price : cost.prices) {
    const float balance = GetValue(price.currency), rest = RestOf(balance, price.value);
    // Derived from the two balances, not from the price: with 30 left and 50 asked, the part is
    // 30.
    const Price part{price.currency, static_cast<float>(ToDecimal(balance) - ToDecimal(rest))};
    Announce(part * -1, reason);
    SetValue(price.currency, rest);
    taken.prices.push_back(part);
  }
  return taken;
}

}  // namespace game
