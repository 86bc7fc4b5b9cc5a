/*
 * Turns earnings into bill objects, cloned from one template per currency. A payment either flies
 * to a stack or is thrown into the hotel, where `_looseBills` keeps track of it. The templates
 * also act as the switch: a currency without one is paid into the wallet when a bill would have to
 * be made, which is how `Close` stops new bills.
 */
#include "hotel/money/Bills.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "hotel/money/Money.h"
#include "hotel/money/StackOfMoney.h"

namespace game {

namespace {

constexpr float kMostBillsOfPayment = 50;

}  // namespace

/// Loads a bill for each currency that is paid here: dollars, and the hotel's own.
engine::Task<> Bills::Load(engine::Node& hotel, HotelId id) {
  _hotel = hotel;
  std::vector<game::Currency> currencies = {game::Currency::Dollar};
  const game::Currency own = The<HotelsData>().GetCurrencyByHotel(id);
  if (own != game::Currency::Dollar) currencies.push_back(own);
  for (const game::Currency currency : currencies) {
    _moneyTemplates[currency] = co_await engine::App::Get().assets.Load<engine::Prefab>(engine::ToName(currency));
  }
}

// Null when the currency has no template, so callers check for one before or test the result.
Money* Bills::CreateBill(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy) {
  const auto* bill = _moneyTemplates.Find(price.currency);
  if (!bill) return nullptr;
  engine::Node& made = engine::App::Get().assets.Clone(**bill, *_hotel);
  made.SetPosition(position);
  Money& money = made.Need<Money>();
  money.Init(source, triggerPiggy);
  money.SetValue(price.value);
  return &money;
}

void Bills::Close() { _moneyTemplates.Clear(); }

void Bills::StackMoney(StackOfMoney& stack, engine::vec3 startPosition, const Price& price, bool necessaryVisual) {
  // Halves go to the even number, so 2.5 becomes 2. A total that rounds to 0 makes no bill.
  auto total = static_cast<float>(engine::RoundHalfEven(price.value));
  if (!_moneyTemplates.Contains(price.currency)) {
    return PayToWallet({price.currency, total}, PlaceOf(stack.Placement), stack.TriggerPiggy);
  }
  // Few large bills rather than thousands: each is an object that flies and then lies on the stack.
  const float usualValue = static_cast<float>(std::max(MoneyCountInStack(), 1));
  // Keeps the count at 50 or below. With a usual value of 5, a total of 1001 gives ceil(20.02) =
  // 21: 47 bills of 21 and a last one of 14.
  const float billValue = std::max(usualValue, std::ceil(total / kMostBillsOfPayment));
  while (total > 0) {
    // Tested before each bill, since the stack can fill up midway. The rest is then added as a
    // sum, without further objects.
    if (stack.IsFull() && !necessaryVisual) return stack.Add({price.currency, total});
    const Price bill{price.currency, std::min(billValue, total)};
    stack.Add(*CreateBill(bill, startPosition, stack.Placement, stack.TriggerPiggy));
    total -= billValue;
  }
}

void Bills::DropMoneyTips(const ThrownMoney& money) {
  const auto& [price, from, source, collectDelay, force, triggersPiggyBank] = money;
  // Merging into a bill that lies there comes first, so that no object is made in vain.
  if (price.value <= 0 || _looseBills.TryAddToOne(price, from, source, triggersPiggyBank)) return;
  Money* bill = CreateBill(price, from, source, triggersPiggyBank);
  if (!bill) return PayToWallet(price, PlaceOf(source), triggersPiggyBank);  // a currency without bills
  _looseBills.Add(*bill);
  bill->Drop(collectDelay, force);
}

void Bills::DropFixedMoney(const ThrownMoney& money, int bills) {
  auto total = static_cast<float>(engine::RoundHalfEven(money.price.value));
  const auto share = static_cast<float>(engine::RoundHalfEven(total / static_cast<float>(bills)));
  ThrownMoney bill = money;
  for (int i = 0; i < bills; ++i) {
    // The last bill takes what rounding left over: 10 in 3 bills is 3, 3 and 4. If the shares were
    // rounded up, the total may run out early, and `DropMoneyTips` ignores amounts of 0 or less.
    bill.price.value = i == bills - 1 ? total : std::min(share, total);
    DropMoneyTips(bill);
    total -= share;
  }
}

float Bills::CheckServeReward(float baseValue) const {
  return static_cast<float>(engine::RoundHalfEven(baseValue * _incomeModifier));
}

float Bills::CheckTipsReward(float baseValue) const {
  return static_cast<float>(engine::RoundHalfEven(baseValue * _tipsIncomeModifier));
}

}  // namespace game
