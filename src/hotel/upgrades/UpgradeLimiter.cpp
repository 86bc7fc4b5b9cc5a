/*
 * Holds back an object's next upgrade until the conditions on its current level are met.
 * CanUpgradeNextLevel checks the rows and keeps the first unmet condition in _lastCondition,
 * initialized and subscribed to. Once that condition reports itself fulfilled, it is released and
 * OnUpgradeUnlocked is raised. The caller then has to ask again, since another row for the same
 * level may still fail.
 */
#include "hotel/upgrades/UpgradeLimiter.h"

#include <algorithm>

#include "hotel/Conditions.h"

namespace game {

void UpgradeLimiter::ConditionForLevel::Describe(engine::Fields<ConditionForLevel>& fields) {
  fields.Add<&ConditionForLevel::level>("level").Add<&ConditionForLevel::condition>("condition");
}

void UpgradeLimiter::Describe(engine::Fields<UpgradeLimiter>& fields) { fields.Add<&UpgradeLimiter::levels>("levels"); }

void UpgradeLimiter::SetHotelLevels(const std::vector<int>& hotelLevels) {
  for (int step = 0; step < std::ssize(hotelLevels); ++step) {
    // A list of {1, 3} adds nothing for step 0 and a condition with level 2 for step 1.
    if (hotelLevels[step] <= 1) continue;
    levels.push_back({step, std::make_shared<HotelLevelReachedCondition>(hotelLevels[step] - 1)});
  }
}

void UpgradeLimiter::Deinitialize() { ReleaseCondition(); }

bool UpgradeLimiter::CanUpgradeNextLevel(int currentLevel) {
  return !_lastCondition && std::ranges::all_of(levels, [=, this](const ConditionForLevel& row) {
    return row.level != currentLevel || !row.condition || Holds(row.condition);
  });
}

bool UpgradeLimiter::Holds(const std::shared_ptr<ICondition>& condition) {
  condition->Initialize();
  if (condition->IsTrue()) {
    condition->Deinitialize();
    return true;
  }
  _lastCondition = condition;
  condition->OnConditionFullfiled.Add(this, &UpgradeLimiter::Condition_OnConditionFullfiled);
  return false;
}

void UpgradeLimiter::SetConditionForLevel(std::shared_ptr<ICondition> condition, int level) {
  const auto row = std::ranges::find(levels, level, &ConditionForLevel::level);
  if (row != levels.end()) row->condition = std::move(condition);
}

void UpgradeLimiter::Condition_OnConditionFullfiled(ICondition&) {
  // Released first, because CanUpgradeNextLevel refuses while _lastCondition is set, even when a
  // listener of OnUpgradeUnlocked asks.
  ReleaseCondition();
  OnUpgradeUnlocked.Raise();
}

void UpgradeLimiter::ReleaseCondition() {
  const auto condition = std::exchange(_lastCondition, nullptr);
  if (!condition) return;
  condition->OnConditionFullfiled.Remove(this, &UpgradeLimiter::Condition_OnConditionFullfiled);
  condition->Deinitialize();
}

}  // namespace game
