/*
 * Asks for an app rating when the upgrader found through this component's node reaches one chosen
 * level. It listens only between enabling and disabling.
 */
#include "core/RateUsTrigger.h"

#include "core/ItemDisabler.h"
#include "engine/scene/Node.h"
#include "kit/Kit.h"
#include "progression/BaseUpgrader.h"

namespace core {

void RateUsTrigger::OnCreated() { _targetItem = GetNode().Need<progression::BaseUpgrader>(); }

void RateUsTrigger::OnEnabled() {
  _targetItem->OnItemLevelChanged.Add(this, &RateUsTrigger::TargetItem_OnItemLevelChanged);
}

void RateUsTrigger::OnDisabled() {
  if (_targetItem) _targetItem->OnItemLevelChanged.Remove(this, &RateUsTrigger::TargetItem_OnItemLevelChanged);
}

void RateUsTrigger::TargetItem_OnItemLevelChanged(int newLevel, bool isForce) {
  // Only an exact match counts: a change that skips past `level`, or one marked as forced, shows
  // nothing.
  if (newLevel == level && !isForce) ShowRateUs();
}

void RateUsTrigger::ShowRateUs() { kit::Kit::Get().publisher.ShowRateApp(); }

void RegisterCoreTypes() {
  engine::RegisterComponent<ItemDisabler>("ItemDisabler");
  engine::RegisterComponent<RateUsTrigger>("RateUsTrigger");
}

}  // namespace core
