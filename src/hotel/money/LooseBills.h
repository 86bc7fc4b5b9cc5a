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
  /// When a lot lie there already, makes the nearest of the same kind worth more. False: it takes a bill of its own.
  bool TryAddToOne(const Price& price, engine::vec3 position, MoneySourceTarget source, bool triggerPiggy);
  /// Base values (see Money).
  engine::OrderedMap<Currency, float> Sum() const;

 private:
  std::vector<engine::Ref<Money>> _bills;  // some may have been collected
};

/// What lay about at the last save is paid at the next start, if the game didn't come to its end.
void SaveLooseMoney(const engine::OrderedMap<Currency, float>& sum);
void PaySavedLooseMoney();

}  // namespace game
