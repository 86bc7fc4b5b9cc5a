#pragma once

#include <memory>

#include "economy/balance/HotelsData.h"
#include "engine/task/Task.h"

namespace game {

/// Goes on once this is reached, at once when it was long ago; never when the owner ends before.
engine::Task<> Unlocked(engine::Mortal& owner, std::shared_ptr<const ConditionInfo> condition);
/// The same with the condition that opens a feature.
engine::Task<> Unlocked(engine::Mortal& owner, FeatureType feature);

}  // namespace game
