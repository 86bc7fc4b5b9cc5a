#pragma once

#include <vector>

#include "economy/SupplyType.h"
#include "engine/assets/Assets.h"

namespace game {
struct SupplyStationConfig;

/// How the supply stations look on cards, from content/config/StationIcons.json.
struct StationIcons {
  using Levels = std::vector<engine::SpriteRef>;
  std::vector<Levels> water, electricity;  // for each station of its kind, in the order of a hotel's table

  static void Describe(engine::Fields<StationIcons>& fields);

  /// Null past the last picture. Levels count from 0.
  engine::SpriteRef Find(const SupplyStationConfig& station, int level) const;
};

}  // namespace game
