#pragma once

#include "core/Saved.h"

namespace game {

/// How many upgrades the player has been offered so far, in all hotels: a measure of his progress. Counted by
/// features/reports.
inline const Saved<int> kUpgradeCounter{"CustomLevel"};

}  // namespace game
