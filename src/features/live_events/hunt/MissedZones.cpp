/*
 * Notes the zones that the player enters during a catch, forgets those he leaves, and replays the
 * entry for the rest when the catch ends.
 */
#include "features/live_events/hunt/MissedZones.h"

#include <utility>

#include "core/Collections.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/InteractionWithZone.h"

namespace game::live_events {

void MissedZones::OnTriggerEnter(engine::Collider& other) {
  auto* zone = other.GetNode().Get<ActivateZone>();
  if (zone && _isCatching) AddOnce(_missed, engine::Ref(*zone));
}

void MissedZones::OnTriggerExit(engine::Collider& other) {
  std::erase(_missed, engine::Ref(other.GetNode().Get<ActivateZone>()));
}

void MissedZones::SetCatching(bool isCatching) {
  _isCatching = isCatching;
  auto& person = GetNode().Need<InteractionWithZone>();
  // Must come before the replay below, or the zones would still ignore him.
  person.BlockInteraction(isCatching);
  if (isCatching) return;
  for (const auto& zone : std::exchange(_missed, {})) {
    // A zone may be gone or inactive by now, or may have noticed him already and must not be
    // entered twice.
    const bool isLeftOut = zone && zone->IsActive() && !Contains(zone->Characters(), engine::Ref(person));
    if (isLeftOut) zone->OnTriggerEnter(GetNode().Need<engine::Collider>());
  }
}

}  // namespace game::live_events
