#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/ICondition.h"
#include "engine/base/Event.h"
#include "engine/data/Fields.h"

namespace game {

/// What must hold before each next level of an object may be bought. Stands beside its upgrader.
class UpgradeLimiter : public engine::Component {
 public:
  struct ConditionForLevel {
    int level = 0;  // the condition guards the step from this level to the next
    std::shared_ptr<ICondition> condition;
    static void Describe(engine::Fields<ConditionForLevel>& fields);
  };

  std::vector<ConditionForLevel> levels;

  /// The condition that held the next level back is fulfilled.
  engine::Event<> OnUpgradeUnlocked;

  static void Describe(engine::Fields<UpgradeLimiter>& fields);

  /// The hotel level, as the player sees it, from which each step can be bought. Applies in addition to the authored
  /// conditions.
  void SetHotelLevels(const std::vector<int>& hotelLevels);
  void Deinitialize();
  /// False while a condition isn't fulfilled; `OnUpgradeUnlocked` is raised when it is.
  bool CanUpgradeNextLevel(int currentLevel);
  void SetConditionForLevel(std::shared_ptr<ICondition> condition, int level);
  ICondition* CurrentCondition() const { return _lastCondition.get(); }

 private:
  bool Holds(const std::shared_ptr<ICondition>& condition);
  void Condition_OnConditionFullfiled(ICondition& condition);
  void ReleaseCondition();

  std::shared_ptr<ICondition> _lastCondition;
};

}  // namespace game
