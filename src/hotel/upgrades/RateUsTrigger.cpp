/*
 * While enabled, listens to the level changes of the upgrader on its own node, and asks for a
 * rating at one set level.
 */
#include "hotel/upgrades/RateUsTrigger.h"

#include "engine/scene/Node.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "kit/Kit.h"

namespace game {

void RateUsTrigger::OnCreated() { _targetItem = GetNode().Need<BaseUpgrader>(); }

void RateUsTrigger::OnEnabled() {
  _targetItem->OnItemLevelChanged.Add(this, &RateUsTrigger::TargetItem_OnItemLevelChanged);
}

void RateUsTrigger::OnDisabled() {
  if (_targetItem) _targetItem->OnItemLevelChanged.Remove(this, &RateUsTrigger::TargetItem_OnItemLevelChanged);
}

void RateUsTrigger::TargetItem_OnItemLevelChanged(int newLevel, bool isForce) {
  // The match is exact, so a level jumped over doesn't ask, and neither does a forced change.
  if (newLevel == level && !isForce) ShowRateUs();
}

void RateUsTrigger::ShowRateUs() { kit::Kit::Get().publisher.ShowRateApp(); }

}  // namespace game
