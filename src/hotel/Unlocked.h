#pragma once

#include <memory>

#include "economy/balance/HotelsData.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;

/// Goes on once this is reached, at once when it was long ago; never when the hotel closes before.
engine::Task<> Unlocked(GameSession& hotel, std::shared_ptr<const ConditionInfo> condition);
/// The same with the condition that opens a feature.
engine::Task<> Unlocked(GameSession& hotel, FeatureType feature);

}  // namespace game
