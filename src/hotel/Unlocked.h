#pragma once

#include <memory>

#include "economy/balance/HotelsData.h"
#include "engine/task/Task.h"

namespace game {

/// Resumes once the condition is met: at once if it is already, or if there is none. Never resumes if the owner ends
/// first.
engine::Task<> Unlocked(engine::Mortal& owner, std::shared_ptr<const ConditionInfo> condition);
/// The same with the condition that opens a feature.
engine::Task<> Unlocked(engine::Mortal& owner, FeatureType feature);

}  // namespace game
