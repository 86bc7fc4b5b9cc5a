#pragma once

#include "engine/base/Enum.h"

namespace game {

/// What a supply station provides, and how far its construction has got; stored by number.
// clang-format off
#define BUILDER_SUPPLIES(X) X(None, 0) X(Water, 1) X(Electricity, 2)
#define BUILDER_STATION_STATES(X) X(None, 0) X(InProgress, 1) X(BuildingComplete, 2) X(MaxLevel, 3)
// clang-format on
ENGINE_ENUM(SupplyType, BUILDER_SUPPLIES)
ENGINE_ENUM(SupplyStationState, BUILDER_STATION_STATES)

}  // namespace game
