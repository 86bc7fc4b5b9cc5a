#pragma once

#include <vector>

#include "core/Saved.h"
#include "economy/PlayerStatsType.h"
#include "engine/base/OrderedMap.h"

namespace game {
struct PlayerData;

struct AbilitySavedInfo {
  PlayerAbilityType type = PlayerAbilityType::None;
  int level = 0;  // the first level is 1; 0: not learnt
  static void Describe(engine::Fields<AbilitySavedInfo>& fields) {
    fields.Add<&AbilitySavedInfo::type>("type").Add<&AbilitySavedInfo::level>("level");
  }
};

/// What the character has learnt.
struct PlayerSavedInfo {
  int level = 0;                            // how many levels were bought
  std::vector<AbilitySavedInfo> abilities;  // in the order in which they were unlocked
  static void Describe(engine::Fields<PlayerSavedInfo>& fields) {
    fields.Add<&PlayerSavedInfo::level>("level").Add<&PlayerSavedInfo::abilities>("abilities");
  }
};

inline const Saved<PlayerSavedInfo> kPlayerSavedStats{"PlayerSavedStats"};

/// How often each ability has been raised by the time the character reaches this level.
engine::OrderedMap<PlayerAbilityType, int> CountAbilities(const PlayerData& data, int level);

/// The value of a stat with what levels and abilities add to it. Uses the saved record alone, so it works while no
/// hotel is open, too.
float GetStatScaler(PlayerStatsType type, const PlayerData& data);

}  // namespace game
