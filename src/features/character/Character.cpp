/*
 * Sums a stat over a list of levels, tells whether an outfit still waits to be seen, and writes
 * amounts for the pages.
 */
#include "features/character/Character.h"

#include <fmt/core.h>

#include "core/NumberFormat.h"
#include "hotel/player/CharacterNotices.h"

namespace game::character {

float SumOf(const std::vector<PlayerLevelUpgradeInfo>& levels, PlayerStatsType type) {
  float sum = 0;
  for (const auto& level : levels) {
    for (const StatInfo& stat : level.stats) sum += stat.type == type ? stat.value : 0;
  }
  return sum;
}

bool HasNewOutfit() { return Skins().UnviewedSkinsCount() > 0 || !notices::kWasEventSeen.Get(); }

std::string ShowAmount(float value) {
  // Rounding to whole tenths first lets 19.96 become 200 tenths and show as "20" rather than
  // "20.0".
  const int tenths = static_cast<int>(engine::RoundHalfEven(value * 10));
  if (tenths % 10 == 0) return std::to_string(tenths / 10);
  return fmt::format("{}{}{}", tenths / 10, DecimalMark(), tenths % 10);
}

}  // namespace game::character
