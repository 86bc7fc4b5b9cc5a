/*
 * Keeps earned money as bills in a grid of slots, plus a plain number for what gets no slot, and
 * hands both to a collector who walks in. Add passes money straight to a collector who is already
 * there; otherwise it stores the money. The trigger callbacks set and clear that collector, and
 * OnUpdate empties the columns he reaches. Initialize has to come first, because it sizes the slot
 * list from the three maximum counts.
 */
#include "hotel/money/StackOfMoney.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/money/Money.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/MoneyEvents.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kFlightSeconds = 0.5f;

}  // namespace

void StackOfMoney::Describe(engine::Fields<StackOfMoney>& fields) {
  fields.Add<&StackOfMoney::maxCols>("maxCols")
      .Add<&StackOfMoney::maxRows>("maxRows")
      .Add<&StackOfMoney::maxHeight>("maxHeight")
      .Add<&StackOfMoney::useMoneyScale>("useMoneyScale")
      .Add<&StackOfMoney::levelFill>("levelFill")
      .Add<&StackOfMoney::slots>("slots");
}

void StackOfMoney::Initialize(GameSession& session) {
  _session = session;
  _savedMoney = 0;
  _isFull = false;
  _bills.resize(maxCols * maxRows * maxHeight);
}

engine::Ref<Money>& StackOfMoney::BillAt(const Slot& slot) {
  // Columns count fastest, then rows, then levels. With 2 columns and 3 rows, column 1, row 2,
  // level 1 is (1 * 3 + 2) * 2 + 1 = 11. The order of filling doesn't change this numbering.
  return _bills.at((slot.level * maxRows + slot.row) * maxCols + slot.col);
}

/// False past the last slot.
bool StackOfMoney::Advance(Slot& slot) const {
  // With 2 columns and 3 rows, column 1, row 2, level 0 is followed by column 0, row 0, level 1.
  // Past the end the slot lies just outside the grid, so it serves as a place to fly to but not as
  // an index.
  if (levelFill) {
    if (++slot.col < maxCols) return true;
    slot.col = 0;
    if (++slot.row < maxRows) return true;
    slot.row = 0;
    return ++slot.level < maxHeight;
  }
  if (++slot.level < maxHeight) return true;
  slot.level = 0;
  if (++slot.col < maxCols) return true;
  slot.col = 0;
  return ++slot.row < maxRows;
}

/// The first free slot; when the stack is full, just a place for the bill to fly to.
StackOfMoney::Slot StackOfMoney::ChooseSlot() {
  // The search starts at the first slot each time, so gaps left by collected columns are filled
  // again. The stack counts as full only once a bill finds no room: with 48 slots, the 49th bill
  // sets the flag. After that the search is skipped and bills fly to the first slot.
  Slot slot;
  while (!_isFull && BillAt(slot)) _isFull = !Advance(slot);
  return slot;
}

vec3 StackOfMoney::PlaceOf(const Slot& slot) const {
  const engine::Node& first = slots ? *slots : GetNode();
  const vec3 steps = first.Right() * static_cast<float>(slot.col) + first.Up() * static_cast<float>(slot.level) +
                     first.Forward() * static_cast<float>(slot.row);
  return first.Position() + _billSize * steps;
}

float StackOfMoney::CurrentValue() const {
  float value = _savedMoney;
  for (const auto& bill : _bills) {
    if (bill) value += bill->BaseValue();
  }
  return value;
}

void StackOfMoney::Add(Money& money) {
  // Comes before the collector is asked, so that a bill passed straight on is also paid under this
  // stack's source.
  money.Init(Placement, TriggerPiggy);
  if (_currentCollector) return _currentCollector->AddAttract(money, game::PlaceOf(Placement));
  money.IsCanCollect = false;
  money.rb->Stop();
  money.col->SetEnabled(false);  // it is collected with the stack, not by itself
  engine::Node& node = money.GetNode();
  node.SetParent(&GetNode(), true);
  // Read after the change of parent, since the local scale is now relative to the stack.
  _billSize = money.col->size * (useMoneyScale ? node.LocalScale() : vec3(1));

  const Slot slot = ChooseSlot();
  engine::Tween flight = engine::MoveTo(node, PlaceOf(slot), kFlightSeconds);
  if (_isFull) {
    _savedMoney += money.BaseValue();
    money.SetValue(0);  // its value is counted above; the bill only finishes its flight
    flight.OnComplete([bill = engine::Ref(money)] { Destroy(bill->GetNode()); });
  } else {
    // The slot is taken while the bill is still flying, so the next one gets another slot.
    BillAt(slot) = money;
  }
  TellAmount();
}

void StackOfMoney::Add(const Price& price) {
  if (_currentCollector) {
    // The collector pays this price as it stands, so the premium has to be added here. The amount
    // stored below stays a base value and gets its premium in CollectColumn.
    return _currentCollector->AddMoneyImmediately({price.currency, Money::Worth(price.value, Placement)},
                                                  game::PlaceOf(Placement), TriggerPiggy);
  }
  _savedMoney += price.value;
  TellAmount();
}

void StackOfMoney::ForceSetEmpty() {
  _savedMoney = 0;
  _isFull = false;
  // These bills are destroyed without being paid.
  for (auto& bill : _bills) {
    if (bill) Destroy(bill->GetNode());
    bill = nullptr;
  }
  TellAmount();
}

void StackOfMoney::OnTriggerEnter(engine::Collider& other) {
  // The first collector keeps the stack until he leaves; others who come in meanwhile are ignored.
  if (_currentCollector) return;
  auto* collector = other.GetNode().Get<MoneyCollector>();
  if (collector && collector->IsCanCollect()) _currentCollector = collector;
}

void StackOfMoney::OnTriggerExit(engine::Collider& other) {
  if (_currentCollector && _currentCollector == other.GetNode().Get<MoneyCollector>()) _currentCollector = nullptr;
}

void StackOfMoney::OnUpdate() {
  if (!_currentCollector || _bills.empty()) return;
  const engine::Bounds reach = _currentCollector->ColliderBounds();
  for (int row = 0; row < maxRows; ++row) {
    for (int col = 0; col < maxCols; ++col) {
      // Columns are emptied as a whole, so the lowest slot tells whether there is anything to
      // collect. One box at level 1 then stands for the pile, whatever its height.
      if (!BillAt({col, row, 0})) continue;
      const vec3 center = PlaceOf({col, row, 1});
      if (reach.Overlaps({center - _billSize * 0.5f, center + _billSize * 0.5f})) CollectColumn(col, row);
    }
  }
}

void StackOfMoney::CollectColumn(int col, int row) {
  _isFull = false;
  const std::string place = game::PlaceOf(Placement);
  if (_savedMoney > 0) {
    const game::Currency currency = The<HotelsData>().GetCurrencyByHotel(_session->hotel);
    // Set to zero before the payment, so that the amount is no longer in CurrentValue while the
    // wallet is being paid. The first column reached takes all of it along.
    const float value = Money::Worth(std::exchange(_savedMoney, 0), Placement);
    _currentCollector->AddMoneyImmediately({currency, value}, place, TriggerPiggy);
  }
  for (int level = 0; level < maxHeight; ++level) {
    auto& bill = BillAt({col, row, level});
    if (bill) _currentCollector->AddAttract(*bill, place);
    bill = nullptr;
  }
  TellAmount();
  // Less than 1 counts as empty, so a fraction left in other columns doesn't hold the event back.
  if (CurrentValue() < 1) The<GameEventSystem>().Emit(StackOfMoneyEmptyEvent{*this});
}

}  // namespace game
