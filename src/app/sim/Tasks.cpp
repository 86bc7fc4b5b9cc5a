/*
 * Matches today's unfinished quests by the name of their kind; for a price tag, that name is put
 * together from the upgrader's event type and level.
 */
#include "app/sim/Tasks.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "features/daily_quests/QuestsService.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"

namespace sim {

using game::daily_quests::Quest;

bool IsTask(std::string_view kind) {
  return std::ranges::any_of(game::The<game::daily_quests::QuestsService>().Quests(), [kind](const Quest& quest) {
    return quest.info.kind->name == kind && !quest.IsCompleted();
  });
}

bool IsTask(const game::UnlockZone& tag) {
  const auto* upgrader = tag.linkedObject ? tag.linkedObject->GetNode().Get<game::BaseUpgrader>() : nullptr;
  if (!upgrader) return false;
  const std::string name(engine::ToName(upgrader->upgradeEventType));
  // At level 0 the object is still to be unlocked. From level 1 on, the general "UpgradeRoom"
  // counts too, whatever the upgrader's type.
  if (upgrader->Level() == 0) return IsTask("Unlock" + name);
  return IsTask("Upgrade" + name) || IsTask("UpgradeRoom");
}

}  // namespace sim
