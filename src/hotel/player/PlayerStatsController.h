#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "economy/Cost.h"
#include "economy/progress/PlayerProgress.h"
#include "hotel/player/PlayerStats.h"

namespace game {
struct CharacterUpgradeInfo;
struct PlayerData;
struct PlayerLevelUpgradeInfo;

class PlayerAbility;

/// How far the character has grown: its level, which tokens buy, the abilities that come with it, and the stats that
/// these and others change. For the whole run; it acts in the open hotel. Levels count from 0.
class PlayerStatsController : public engine::Mortal {
 public:
  engine::Event<> OnStatsChanged;  // after each change of the level

  explicit PlayerStatsController(const PlayerData& data);
  ~PlayerStatsController() override;
  void SetSession(GameSession* session);

  // --- Levels ---
  int Level() const { return _saved.level; }
  bool IsMaxLevel() const;
  /// None at the top.
  std::optional<Price> GetNextUpgradePrice() const;
  /// The last entry of the table that the next purchase brings: an old save gets several levels at once.
  int NextUpgradeLevel() const;
  bool CanUpdateLevel() const;
  /// How many of the next levels the tokens pay for together.
  int GetAvailableUpgradesCount() const;
  /// Takes the price; false when there is nothing to buy, or not enough for it.
  bool TryUpdateLevel();
  /// For nothing.
  void LevelUp(int count);
  void ResetLevel();
  /// None at the top.
  std::optional<CharacterUpgradeInfo> CollectNextUpgradeInfo(std::optional<bool> isAuto = {}) const;

  /// Levels that an old save gets with its next purchase; none usually.
  std::optional<int> TargetMigrationPlayerLevel() const;
  /// No more of them than the tokens pay for.
  void RecalculateMigrationLevel();

  // --- Abilities ---
  /// 0 as long as it is unknown.
  int GetAbilityLevel(PlayerAbilityType type) const;
  int GetUnlockedAbilitiesCount() const;
  /// All that it adds once the character has this level.
  float GetAbilityValueOnLevel(PlayerAbilityType type, int playerLevel) const;
  PlayerAbility* FindAbility(PlayerAbilityType type) const;

  // --- Stats ---
  float GetStatValue(PlayerStatsType type) const;
  /// As the interface shows it.
  float GetStatAddedValue(PlayerStatsType type) const;
  void AddModifier(PlayerStatsType type, const StatBase::Info& info, StatBase::Source source, bool hideInUi);
  void RemoveModifier(StatBase::Source source);
  void RemoveModifier(PlayerStatsType type, StatBase::Source source);

 private:
  StatBase* Find(PlayerStatsType type) const;
  Price MigrationPrice(int target) const;
  void ApplyLevels();
  void LearnAbilities();
  void UpdateAbilities();

  const PlayerData& _data;
  PlayerSavedInfo _saved;
  std::vector<std::unique_ptr<StatBase>> _currentStats;
  std::vector<std::unique_ptr<PlayerAbility>> _currentAbilities;
  engine::Ref<PlayerCharacter> _player;
};

}  // namespace game
