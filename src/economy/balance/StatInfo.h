#pragma once

#include <algorithm>
#include <vector>

#include "economy/PlayerStatsType.h"
#include "engine/data/Fields.h"

namespace game {

/// The base value of a stat, or an addition to it: in percent of the base, except for `ItemsInHands`, which counts
/// whole items.
struct StatInfo {
  PlayerStatsType type = PlayerStatsType::None;
  float value = 0;

  static void Describe(engine::Fields<StatInfo>& fields) {
    fields.Add<&StatInfo::type>("type").Add<&StatInfo::value>("value");
  }
  /// `ItemsInHands` is rounded to whole items.
  void OverrideValue(float newValue) {
    value = type == PlayerStatsType::ItemsInHands ? static_cast<float>(engine::RoundHalfEven(newValue)) : newValue;
  }
  friend bool operator==(const StatInfo&, const StatInfo&) = default;
};

/// The value of the first stat of this type; 0 when there is none.
inline float FirstOf(const std::vector<StatInfo>& stats, PlayerStatsType type) {
  const auto found = std::ranges::find(stats, type, &StatInfo::type);
  return found == stats.end() ? 0 : found->value;
}

}  // namespace game
