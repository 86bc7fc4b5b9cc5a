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
/// these and others change. It lives for the whole run, and acts on the open hotel. Levels count from 0.
class PlayerStatsController : public engine::Mortal {
 public:
  engine::Event<> OnStatsChanged;  // after each change of the level

  explicit PlayerStatsController(const PlayerData& data);
  ~PlayerStatsController() override;
  void SetSession(GameSession* session);

  // --- Levels ---
  int Level() const { return _saved.level; }
  bool IsMaxLevel() const;
  /// None at the highest level.
  std::optional<Price> GetNextUpgradePrice() const;
  /// Index, in the upgrade table, of the last level that the next purchase brings. That is usually one level; an old
  /// save may get several at once.
  int NextUpgradeLevel() const;
  bool CanUpdateLevel() const;
  /// How many of the next levels the tokens pay for together.
  int GetAvailableUpgradesCount() const;
  /// Takes the price; false when there is nothing to buy, or not enough for it.
  bool TryUpdateLevel();
  /// Free of charge.
  void LevelUp(int count);
  void ResetLevel();
  /// None at the highest level.
  std::optional<CharacterUpgradeInfo> CollectNextUpgradeInfo(std::optional<bool> isAuto = {}) const;

  /// How many levels an old save gets with its next purchase. Usually none: a purchase brings one level.
  std::optional<int> TargetMigrationPlayerLevel() const;
  /// Lowers `TargetMigrationPlayerLevel` to the number of levels that the player's tokens pay for.
  void RecalculateMigrationLevel();

  // --- Abilities ---
  /// 0 until it is unlocked.
  int GetAbilityLevel(PlayerAbilityType type) const;
  int GetUnlockedAbilitiesCount() const;
  /// The ability's whole bonus at this level of the character.
  float GetAbilityValueOnLevel(PlayerAbilityType type, int playerLevel) const;
  PlayerAbility* FindAbility(PlayerAbilityType type) const;

  // --- Stats ---
  float GetStatValue(PlayerStatsType type) const;
  /// The bonus that the interface shows, without hidden modifiers: 0.25 means 25 % more, for items 2 means two more.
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
