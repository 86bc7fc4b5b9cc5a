#pragma once

#include "core/Saved.h"

namespace game {

/// Upgrades that the player has been offered so far, in all hotels: how far he is. The reports count them.
inline const Saved<int> kUpgradeCounter{"CustomLevel"};

}  // namespace game
