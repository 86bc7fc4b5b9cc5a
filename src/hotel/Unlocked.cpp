/*
 * Turns the fulfilment event of a condition into a task that can be awaited; the feature overload
 * only looks up its condition.
 */
#include "hotel/Unlocked.h"

#include "core/ServiceLocator.h"
#include "hotel/ConditionTracker.h"
#include "hotel/HotelsController.h"

namespace game {

engine::Task<> Unlocked(engine::Mortal&, std::shared_ptr<const ConditionInfo> condition) {
  const auto tracker = ConditionTracker::CreateNewTracker(The<HotelsController>(), std::move(condition));
  if (!tracker || tracker->IsFulFilled()) co_return;
  const engine::Completion<bool> reached;
  // The handler keeps its own copy of `reached`, and setting it resumes the wait below.
  tracker->OnConditionFulFilled.Add([reached](ConditionTracker&) { reached.Set(true); });
  co_await reached;
}

engine::Task<> Unlocked(engine::Mortal& owner, FeatureType feature) {
  return Unlocked(owner, The<HotelsData>().GetUnlockConditionByFeature(feature));
}

}  // namespace game
