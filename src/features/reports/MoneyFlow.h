#pragma once

#include <string>

#include "core/GameEventSystem.h"
#include "economy/Currency.h"
#include "economy/CurrencyEvents.h"
#include "engine/data/Fields.h"

namespace game::reports {

/// Reports where money comes from and goes to. Gems, tokens and tickets are reported immediately. The money of the
/// hotels, which moves all the time, is summed up by hotel and place, and reported with each upgrade.
class MoneyFlow : public engine::Mortal {
 public:
  MoneyFlow();

  void Hear(const IEvent& evt);
  /// Reports the sums since the last call.
  void TellSums();

 private:
  using Sums = engine::OrderedMap<std::string, engine::OrderedMap<std::string, float>>;  // by `NameOfRound`, then place
  struct Flow {
    std::int64_t before = 0;  // the balance when the sums were last reported
    Sums spent, earned;
    static void Describe(engine::Fields<Flow>& fields);
  };
  using Flows = engine::OrderedMap<Currency, Flow>;

  void Changed(const CurrencyChangeEvent& change);
  void Save();

  Flows _flows;
  bool _isChanged = false;  // since it was saved
};

}  // namespace game::reports
