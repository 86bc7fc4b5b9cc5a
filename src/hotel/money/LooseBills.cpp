/*
 * Keeps references to the bills lying in the hotel, merges new amounts into old bills once there
 * are many, and carries uncollected money over to the next start through a saved sum per currency.
 */
#include "hotel/money/LooseBills.h"

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "hotel/money/Money.h"

namespace game {

namespace {

constexpr std::size_t kALot = 100;

const Saved<engine::OrderedMap<Currency, float>> kLooseMoney{"LooseMoney"};

bool LiesThere(const engine::Ref<Money>& bill) { return bill && !bill->IsTaken(); }

}  // namespace

void LooseBills::Add(Money& bill) {
  // Collected bills are dropped from the list only here, so other methods must test each entry
  // with `LiesThere`.
  std::erase_if(_bills, [](const auto& other) { return !LiesThere(other); });
  _bills.emplace_back(bill);
}

bool LooseBills::TryAddToOne(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy) {
  if (_bills.size() < kALot) return false;
  Money* nearest = nullptr;
  const auto distance = [position](const Money& bill) { return glm::distance(bill.GetNode().Position(), position); };
  for (const auto& bill : _bills) {
    if (!LiesThere(bill) || bill->currency != price.currency) continue;
    // A bill has just one source and one piggy bank setting, so only an equal one can take the
    // amount.
    if (bill->Source != source || bill->TriggerPiggy != triggerPiggy) continue;
    if (!nearest || distance(*bill) < distance(*nearest)) nearest = bill.Get();
  }
  if (nearest) nearest->SetValue(nearest->BaseValue() + price.value);
  return nearest != nullptr;
}

engine::OrderedMap<Currency, float> LooseBills::Sum() const {
  engine::OrderedMap<Currency, float> sum;
  for (const auto& bill : _bills) {
    if (LiesThere(bill)) sum[bill->currency] += bill->BaseValue();
  }
  return sum;
}

void SaveLooseMoney(const engine::OrderedMap<Currency, float>& sum) {
  // An empty sum is written only to replace an earlier one, which would otherwise be paid again.
  if (sum.Size() || kLooseMoney.IsSet()) kLooseMoney.Set(sum);
}

void PaySavedLooseMoney() {
  for (const auto& [currency, amount] : kLooseMoney.Get()) {
    if (amount > 0) The<Wallet>().Accrue({currency, amount}, {.place = PlaceOf(MoneySourceTarget::Tips)});
  }
  // Forgotten once paid, so the next start doesn't pay it twice.
  if (kLooseMoney.IsSet()) kLooseMoney.Forget();
}

}  // namespace game
