#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The character's stats, and the abilities that it can learn. Numbers are used in remote documents and saves.
// clang-format off
#define PLAYER_STATS(X)                                                                                                \
  X(None, 0) X(Speed, 1) X(Income, 2) X(CleaningSpeed, 3) X(ItemsInHands, 4) X(TipsIncome, 5) X(MoneyCollectRadius, 6) \
  X(CleaningRadius, 7)
#define PLAYER_ABILITIES(X) \
  X(None, 0) X(CleaningSpeed, 1) X(ItemsInHands, 2) X(TipsIncome, 3) X(Magnet, 4) X(CleaningRadius, 5)
// clang-format on
ENGINE_ENUM(PlayerStatsType, PLAYER_STATS)
ENGINE_ENUM(PlayerAbilityType, PLAYER_ABILITIES)

}  // namespace game
