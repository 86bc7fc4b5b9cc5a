#pragma once

#include <memory>

#include "economy/balance/PlayerData.h"
#include "engine/scene/Node.h"

namespace game {
class BaseObject;
class PlayerCharacter;
class PlayerStatsController;

/// A perk of the character: its levels add up in the stats, and it is seen and heard in the hotel.
class PlayerAbility : public engine::Mortal {
 public:
  /// None for a kind that isn't one.
  static std::unique_ptr<PlayerAbility> Create(const PlayerAbilityInfo& info, int level, PlayerStatsController& stats);
  PlayerAbility(const PlayerAbilityInfo& info, int level, PlayerStatsController& stats);
  ~PlayerAbility() override;

  PlayerAbilityType Type() const { return _info.ability; }
  int Level() const { return _level; }
  virtual void SetLevel(int level);
  /// None between hotels.
  virtual void SetPlayer(PlayerCharacter* player);
  virtual void PlayUnlockEffect();
  /// Whether what always surrounds the character is kept out of sight, until the next character comes.
  virtual void SetHidden(bool) {}

 protected:
  const AbilityInfoByLevel& LevelInfo() const { return _info.statsByLevel[_level - 1]; }
  /// The stat that it works on, as it is now.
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
