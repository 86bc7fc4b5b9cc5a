#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/base/Event.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace game {
class GameSession;

class Money;
class MoneyCollector;

/// What a place of the hotel has earned, as bills in rows and piles, until somebody walks over it. What finds no room
/// is kept as a number. All amounts are base values (see Money).
class StackOfMoney final : public engine::Component {
 public:
  int maxCols = 2, maxRows = 3, maxHeight = 8;  // to the right, ahead, up
  bool useMoneyScale = false;
  bool levelFill = true;            // level by level; else pile by pile
  engine::Ref<engine::Node> slots;  // where the first bill lies; here unless set

  MoneySourceTarget Placement = MoneySourceTarget::None;
  bool TriggerPiggy = true;

  engine::Event<float> OnMoneyAmountChanged;  // the new total

  static void Describe(engine::Fields<StackOfMoney>& fields);

  /// Called by the owner, before anything is added.
  void Initialize(GameSession& session);
  /// The bill flies to the stack, or straight to a collector who stands on it.
  void Add(Money& money);
  void Add(const Price& price);
  void ForceSetEmpty();

  /// To be stored by the owner, and stacked again when the hotel opens.
  float CurrentValue() const;
  bool IsFull() const { return _isFull; }

  void OnUpdate() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  struct Slot {
    int col = 0, row = 0, level = 0;
  };

  engine::Ref<Money>& BillAt(const Slot& slot);
  bool Advance(Slot& slot) const;
  Slot ChooseSlot();
  engine::vec3 PlaceOf(const Slot& slot) const;
  void CollectColumn(int col, int row);
  void TellAmount() { OnMoneyAmountChanged.Raise(CurrentValue()); }

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<Money>> _bills;  // by slot
  engine::vec3 _billSize{0};
  float _savedMoney = 0;  // money for which there was no room as bills
  bool _isFull = false;
  engine::Ref<MoneyCollector> _currentCollector;
};

}  // namespace game
