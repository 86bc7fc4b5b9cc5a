#include "hotel/Unlocked.h"

#include "core/ServiceLocator.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"

namespace game {

engine::Task<> Unlocked(GameSession&, std::shared_ptr<const ConditionInfo> condition) {
  const auto tracker = ConditionTracker::CreateNewTracker(The<HotelsController>(), std::move(condition));
  if (!tracker || tracker->IsFulFilled()) co_return;
  const engine::Completion<bool> reached;
  tracker->OnConditionFulFilled.Add([reached](ConditionTracker&) { reached.Set(true); });
  co_await reached;
}

engine::Task<> Unlocked(GameSession& hotel, FeatureType feature) {
  return Unlocked(hotel, The<HotelsData>().GetUnlockConditionByFeature(feature));
}

}  // namespace game
