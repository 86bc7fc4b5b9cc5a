/*
 * Keeps an object of the hotel locked until it is free, already unlocked or bought at its zone.
 * `OnCreated` hides what belongs to the open state; `Initialize` then either unlocks at once or
 * sets up the zone. `OnCreated` must run first, or it would hide again what `Unlock` has shown.
 */
#include "progression/BaseUnlocker.h"

#include "core/ServiceLocator.h"
#include "hotel/BaseObject.h"
#include "progression/UnlockZone.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"

namespace progression {

void BaseUnlocker::Describe(engine::Fields<BaseUnlocker>& fields) {
  fields.Add<&BaseUnlocker::isUnlockByDefault>("isUnlockByDefault")
      .Add<&BaseUnlocker::openedObjects>("openedObjects")
      .Add<&BaseUnlocker::toRemoveObjects>("toRemoveObjects")
      .Add<&BaseUnlocker::activateZone>("activateZone");
}

void BaseUnlocker::OnCreated() {
  for (const auto& node : openedObjects) node->SetActive(false);
}

void BaseUnlocker::Initialize(hotel::BaseObject& target, bool isUnlock, std::shared_ptr<ui::CostData> costs) {
  // Only the first cost decides: no costs, an empty list or a first cost of zero all mean free.
  const bool isFree = !costs || costs->costs.empty() || costs->costs[0].IsZero();
  if (isUnlockByDefault || isUnlock || isFree) return Unlock();
  // Without a zone the object stays locked until something else calls `Unlock`.
  if (!activateZone) return;
  activateZone->OnUnlock.Add(this, &BaseUnlocker::ActivateZone_OnUnlock);
  activateZone->linkedObject = target;
  const auto& looks = *core::ServiceLocator<startup::GameSession>::Get()->GameData->roomUpgradeData;
  activateZone->Initialize({costs, &costs->costs[0]}, looks.GetIconInfoByZoneType(FloorZoneType::RoomUnlock),
                           UpgradeEventType::None, {}, {});
}

void BaseUnlocker::Unlock() {
  _isUnlocked = true;
  for (const auto& node : openedObjects) node->SetActive(true);
  for (const auto& node : toRemoveObjects) engine::Destroy(*node);
  if (activateZone) engine::Destroy(activateZone->GetNode());
  // The zone's node was just destroyed, so the reference is dropped with it.
  activateZone = nullptr;
}

// Only hands the id on; the session does the unlocking.
void StendUnlocker::ActivateZone_OnUnlock(std::string id) {
  core::ServiceLocator<startup::GameSession>::Get()->UnlockStend(id);
}

}  // namespace progression
