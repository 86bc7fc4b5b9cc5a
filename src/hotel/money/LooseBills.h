#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/MoneySourceTarget.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Node.h"

namespace game {

class Money;

/// The bills that lie about in a hotel, until somebody collects them.
class LooseBills {
 public:
  void Add(Money& bill);
  /// When a lot of bills lie about already, adds the amount to the nearest one of the same kind. False when the amount
  /// needs a bill of its own.
  bool TryAddToOne(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy);
  /// Base values (see Money).
  engine::OrderedMap<Currency, float> Sum() const;

 private:
  std::vector<engine::Ref<Money>> _bills;  // some may have been collected
};

/// Bills that lay about at the last save are paid at the next start, if the game ended before it could pay them.
void SaveLooseMoney(const engine::OrderedMap<Currency, float>& sum);
void PaySavedLooseMoney();

}  // namespace game
