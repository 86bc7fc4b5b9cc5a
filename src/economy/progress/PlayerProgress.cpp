/*
 * Works out character stats from the saved level: what the level upgrades and the abilities they
 * unlock add is summed first, then applied once to the base value.
 */
#include "economy/progress/PlayerProgress.h"

#include <algorithm>

#include "economy/balance/PlayerData.h"

namespace game {

engine::OrderedMap<PlayerAbilityType, int> CountAbilities(const PlayerData& data, int level) {
  engine::OrderedMap<PlayerAbilityType, int> counts;
  for (const PlayerLevelUpgradeInfo& upgrade : data.GetUpgradesForLevel(level)) {
    for (const PlayerAbilityType ability : upgrade.unlockedAbilities) ++counts[ability];
  }
  return counts;
}

float GetStatScaler(PlayerStatsType type, const PlayerData& data) {
  const int level = kPlayerSavedStats.Get().level;
  float added = 0;
  for (const PlayerLevelUpgradeInfo& upgrade : data.GetUpgradesForLevel(level)) added += FirstOf(upgrade.stats, type);
  for (const auto& [ability, count] : CountAbilities(data, level)) {
    const PlayerAbilityInfo* info = data.GetAbilityInfo(ability);
    // An ability raised more often than it has rows stops at its last row; one without a record
    // adds nothing.
    const int levels = info ? std::min(count, static_cast<int>(info->statsByLevel.size())) : 0;
    for (int i = 0; i < levels; ++i) added += FirstOf(info->statsByLevel[i].stats, type);
  }
  const float base = FirstOf(data.baseStats, type);
  // Carried items are added as a number, other stats as percent: base 2 with 10 and 15 added gives
  // 2.5.
  return type == PlayerStatsType::ItemsInHands ? base + added : base * (1 + added / 100);
}

}  // namespace game
