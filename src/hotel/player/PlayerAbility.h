#pragma once

#include <memory>

#include "economy/balance/PlayerData.h"
#include "engine/scene/Node.h"

namespace game {
class BaseObject;
class PlayerCharacter;
class PlayerStatsController;

/// A perk of the character. Its levels add to the stats, and some perks also have effects and sounds in the hotel.
class PlayerAbility : public engine::Mortal {
 public:
  /// None for a type that has no ability.
  static std::unique_ptr<PlayerAbility> Create(const PlayerAbilityInfo& info, int level, PlayerStatsController& stats);
  PlayerAbility(const PlayerAbilityInfo& info, int level, PlayerStatsController& stats);
  ~PlayerAbility() override;

  PlayerAbilityType Type() const { return _info.ability; }
  int Level() const { return _level; }
  virtual void SetLevel(int level);
  /// None between hotels.
  virtual void SetPlayer(PlayerCharacter* player);
  virtual void PlayUnlockEffect();
  /// Hides or shows the lasting effect around the character. The character of the next hotel starts with it visible.
  virtual void SetHidden(bool) {}

 protected:
  const AbilityInfoByLevel& LevelInfo() const { return _info.statsByLevel[_level - 1]; }
  PlayerStatsType Stat() const { return _info.statsByLevel[0].stats.at(0).type; }
  /// The current value of the stat that this ability raises.
  float Value() const;
  /// A copy of an effect around the character; none when there is no character or no effect.
  engine::Node* Surround(const engine::PrefabRef& effect) const;
  PlayerCharacter* Player() const { return _player.Get(); }
  const PlayerAbilityInfo& Info() const { return _info; }

 private:
  void Apply();

  const PlayerAbilityInfo& _info;
  engine::Ref<PlayerStatsController> _stats;
  engine::Ref<PlayerCharacter> _player;
  int _level = 0;
};

}  // namespace game
