/*
 * Pairs conditions with bundle names and raises OnConditionFulfilled with the name when a
 * condition comes true. Initialize has to run first, as it starts the conditions and subscribes to
 * them; OnDisabled undoes both. The remaining methods answer questions from the same list.
 */
#include "features/downloads/BundlesLoadTriggerHelper.h"

#include "core/Collections.h"

namespace game::downloads {

void BundlesLoadTriggerHelper::BundleDownloadTrigger::Describe(engine::Fields<BundleDownloadTrigger>& fields) {
  using T = BundleDownloadTrigger;
  // Both are required, because the condition is used everywhere without a null check.
  fields.Add<&T::condition>("condition").Required().Add<&T::bundleName>("bundleName").Required();
}

void BundlesLoadTriggerHelper::Describe(engine::Fields<BundlesLoadTriggerHelper>& fields) {
  fields.Add<&BundlesLoadTriggerHelper::_conditions>("conditions");
}

void BundlesLoadTriggerHelper::Initialize() {
  for (const auto& trigger : _conditions) {
    trigger.condition->Initialize();
    // What is true from the start raises no event; CanLoadBundle tells about it.
    if (trigger.condition->IsTrue()) continue;
    trigger.condition->OnConditionFullfiled.Add(this, &BundlesLoadTriggerHelper::Condition_OnConditionFullfiled);
  }
}

void BundlesLoadTriggerHelper::OnDisabled() {
  for (const auto& trigger : _conditions) {
    trigger.condition->OnConditionFullfiled.Remove(this, &BundlesLoadTriggerHelper::Condition_OnConditionFullfiled);
    trigger.condition->Deinitialize();
  }
}

void BundlesLoadTriggerHelper::Condition_OnConditionFullfiled(ICondition& condition) {
  // Unsubscribing first makes each condition report at most once.
  condition.OnConditionFullfiled.Remove(this, &BundlesLoadTriggerHelper::Condition_OnConditionFullfiled);
  const auto isIts = [&condition](const auto& trigger) { return trigger.condition.get() == &condition; };
  // The event passes only the condition, so its bundle is found by address. The search succeeds,
  // since only conditions from this list are subscribed to.
  OnConditionFulfilled.Raise(std::ranges::find_if(_conditions, isIts)->bundleName);
}

bool BundlesLoadTriggerHelper::HasBundleTrigger(const std::string& bundleName) const {
  return Contains(_conditions, bundleName, &BundleDownloadTrigger::bundleName);
}

bool BundlesLoadTriggerHelper::CanLoadBundle(const std::string& bundleName) const {
  const auto* trigger = FindRow<&BundleDownloadTrigger::bundleName>(_conditions, bundleName);
  // False also for a bundle without a trigger.
  return trigger && trigger->condition->IsTrue();
}

std::vector<std::string> BundlesLoadTriggerHelper::GetUsedBundles() const {
  std::vector<std::string> bundles;
  for (const auto& trigger : _conditions) bundles.push_back(trigger.bundleName);
  return bundles;
}

}  // namespace game::downloads
