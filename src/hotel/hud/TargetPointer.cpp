/*
 * Turns announcements on the global event channel into a list without duplicates, and tells its
 * listeners whenever that list has changed.
 */
#include "hotel/hud/TargetPointer.h"

#include <algorithm>

#include "core/ServiceLocator.h"

namespace game {

void TargetPointer::OnCreated() { The<GameEventSystem>().Listener.Add(this, &TargetPointer::OnEventFired); }

void TargetPointer::OnEventFired(const IEvent& evt) {
  const auto* news = evt.As<UITargetStateChangedEvent>();
  if (!news) return;
  const auto known = std::ranges::find_if(
      _targets, [&](const Target& target) { return target.announced.followTarget == news->followTarget; });
  // Ignores a target announced twice, which keeps its first data and place, and the withdrawal of
  // an unknown one, for which `erase` would get the end iterator.
  if (news->isShown == (known != _targets.end())) return;
  news->isShown ? _targets.push_back({*news}) : (void)_targets.erase(known);
  OnTargetUpdated.Raise();
}

/// Removes targets that were destroyed before they announced that they no longer want attention.
void TargetPointer::OnUpdate() {
  if (std::erase_if(_targets, [](const Target& target) { return !target.announced.followTarget; })) {
    OnTargetUpdated.Raise();
  }
}

}  // namespace game
