#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/balance/StatInfo.h"
#include "engine/assets/Assets.h"
#include "ui/LocalizationKeys.h"
#include "ui/SoundType.h"

namespace game {

/// What a level of the character brings. Entry 0 is bought at level 0 and leads to level 1.
struct PlayerLevelUpgradeInfo {
  std::vector<StatInfo> stats;
  std::vector<PlayerAbilityType> unlockedAbilities;  // each raises the ability by a level
  Price upgradeCost;
  static void Describe(engine::Fields<PlayerLevelUpgradeInfo>& fields);
};

struct AbilityInfoByLevel {
  std::vector<StatInfo> stats;  // the first is the one that is shown
  engine::SpriteRef icon, iconBackground;
  std::string descriptionFormat;
  LocalizationKeys name;
  LocalizationKeys description;  // with "{n}" for the value
  engine::PrefabRef applyVfx;    // when the level is reached
  engine::PrefabRef useVfx;      // while cleaning
  SoundType useSound = SoundType::None;
  static void Describe(engine::Fields<AbilityInfoByLevel>& fields);
};

struct PlayerAbilityInfo {
  PlayerAbilityType ability = PlayerAbilityType::None;
  std::vector<AbilityInfoByLevel> statsByLevel;
  engine::PrefabRef useVfx;  // stays around the character
  static void Describe(engine::Fields<PlayerAbilityInfo>& fields);
};

struct StatsVisualInfo {
  PlayerStatsType type = PlayerStatsType::None;
  engine::SpriteRef mainIcon, mainIconBack, rewardIcon, rewardIconBack;
  LocalizationKeys description;
  std::string descriptionFormat;
  static void Describe(engine::Fields<StatsVisualInfo>& fields);
};

/// The character level that an old save gets at most, once the levels of its hotels add up to `hotelsLevel`.
struct PlayerMigrationSettings {
  int hotelsLevel = 0;
  int playerLevel = 0;  // counted from 1
  static void Describe(engine::Fields<PlayerMigrationSettings>& fields);
};

/// How the character grows: content/config/PlayerData.json and the remote "playerUpgradesInfo". Levels count from 0.
struct PlayerData {
  std::vector<StatInfo> baseStats;
  std::vector<PlayerLevelUpgradeInfo> playerLevelUpgradeInfos;
  std::vector<PlayerAbilityInfo> abilityInfos;
  std::vector<StatsVisualInfo> statsVisualInfo;
  std::vector<PlayerStatsType> statsShownInMainUi;
  std::vector<PlayerMigrationSettings> migrationSetting;  // by rising level

  static void Describe(engine::Fields<PlayerData>& fields);
  /// A problem is logged, and leaves the tables of levels and migrations as they were; abilities may have changed.
  void FillRemoteBalance(const std::string& configs);

  int UpgradesCount() const { return static_cast<int>(playerLevelUpgradeInfos.size()); }
  std::vector<PlayerLevelUpgradeInfo> GetUpgradesForLevel(int level) const {
    return GetUpgradesForLevelsRange(0, level - 1);
  }
  /// Includes `endLevel`. Levels beyond the last upgrade are left out.
  std::vector<PlayerLevelUpgradeInfo> GetUpgradesForLevelsRange(int startLevel, int endLevel) const;
  /// Null at the highest level.
  const PlayerLevelUpgradeInfo* GetNextUpgradeForLevel(int level) const;
  std::optional<Price> GetUpgradePriceForLevel(int level) const;
  const PlayerAbilityInfo* GetAbilityInfo(PlayerAbilityType type) const;
  const StatsVisualInfo* GetStatVisualInfo(PlayerStatsType type) const;
  /// The index in `playerLevelUpgradeInfos` at which the ability is unlocked for the `level`-th time; -1 when it never
  /// is.
  int GetAbilityUnlockLevel(PlayerAbilityType type, int level) const;
};

}  // namespace game
