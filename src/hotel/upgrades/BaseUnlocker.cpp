/*
 * Swaps one set of nodes for another once something is paid for, already owned or free. Initialize
 * either unlocks at once or sets up the zone, whose OnUnlock event leads to the derived class's
 * handler.
 */
#include "hotel/upgrades/BaseUnlocker.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game {

void BaseUnlocker::Describe(engine::Fields<BaseUnlocker>& fields) {
  fields.Add<&BaseUnlocker::isUnlockByDefault>("isUnlockByDefault")
      .Add<&BaseUnlocker::openedObjects>("openedObjects")
      .Add<&BaseUnlocker::toRemoveObjects>("toRemoveObjects")
      .Add<&BaseUnlocker::activateZone>("activateZone");
}

void BaseUnlocker::OnCreated() {
  for (const auto& node : openedObjects) node->SetActive(false);
}

void BaseUnlocker::Initialize(BaseObject& target, bool isUnlock, std::shared_ptr<CostData> costs) {
  // Only the first cost counts. This test also ensures that it exists when the zone gets it below.
  const bool isFree = !costs || costs->costs.empty() || costs->costs[0].IsZero();
  if (isUnlockByDefault || isUnlock || isFree) return Unlock();
  if (!activateZone) return;
  activateZone->OnUnlock.Add(this, &BaseUnlocker::ActivateZone_OnUnlock);
  activateZone->linkedObject = target;
  const auto& looks = The<RoomUpgradeData>();
  // The second pointer shares ownership of the whole CostData while pointing at its first cost,
  // which therefore can't be freed too early.
  activateZone->Initialize({costs, &costs->costs[0]}, looks.GetIconInfoByZoneType(FloorZoneType::RoomUnlock), {}, {});
}

void BaseUnlocker::Unlock() {
  _isUnlocked = true;
  for (const auto& node : openedObjects) node->SetActive(true);
  for (const auto& node : toRemoveObjects) engine::Destroy(*node);
  if (activateZone) engine::Destroy(activateZone->GetNode());
  activateZone = nullptr;
}

void StendUnlocker::ActivateZone_OnUnlock(std::string id) {
  Unlock();
  The<HotelData>().UnlockItem(id);
  The<GameData>().Dirty();
  // Comes last, so that listeners find the objects open and the item recorded.
  The<GameEventSystem>().Emit(UnlockStendEvent{id});
}

}  // namespace game
