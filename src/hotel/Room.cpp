/*
 * Hands a room's saved state and costs to its `RoomUpgrader`, which from then on is the source for
 * level, premium state and hallway. The room itself keeps only the list of its furniture, filled
 * in `Initialize` and walked again in `Deinitialize`.
 */
#include "hotel/Room.h"

#include "core/ServiceLocator.h"
#include "hotel/Furniture.h"
#include "hotel/Hallway.h"
#include "progression/RoomUpgrader.h"
#include "startup/GameSession.h"
#include "startup/HotelData.h"

namespace hotel {

void Room::Describe(engine::Fields<Room>& fields) {
  fields.Inherit<BaseObject>().Add<&Room::roomUpgrader>("roomUpgrader");
}

void Room::Initialize(const startup::RoomUnlockInfo* roomInfo, std::shared_ptr<ui::CostData> costs,
                      engine::Camera* worldCamera) {
  const auto upgrade = std::make_shared<progression::RoomUpgrader::RoomUpgradeData>();
  upgrade->target = *this;
  upgrade->costs = std::move(costs);
  // Without saved data, level and options keep the defaults of `RoomUpgradeData`.
  if (roomInfo) {
    upgrade->level = roomInfo->roomLevel;
    upgrade->savedOptions = roomInfo->usedItemsSequence;
  }
  roomUpgrader->Initialize(upgrade);
  for (Furniture* item : GetNode().GetAllBelow<Furniture>(true)) {
    FurnitureItems.emplace_back(item);
    item->Initialize(worldCamera);
  }
}

void Room::Deinitialize() {
  for (const auto& item : FurnitureItems) {
    // A reference may be empty by now, so each is tested before use.
    if (item) item->Deinitialize();
  }
}

int Room::Level() const { return roomUpgrader->Level(); }
bool Room::IsPremium() const { return roomUpgrader->IsPremium(); }
progression::BaseUpgrader& Room::Upgrader() const { return *roomUpgrader; }
Hallway* Room::ApartmentZone() const { return roomUpgrader->ApartmentZone.Get(); }
void Room::SetApartmentZone(Hallway* hallway) { roomUpgrader->ApartmentZone = hallway; }

// The level is read after the upgrade, so the session receives the level reached, not the one
// before it.
void Room::ForceUnlock() {
  roomUpgrader->Upgrade(false, true);
  roomUpgrader->CheckUpgradeLimited(false);
  core::ServiceLocator<startup::GameSession>::Get()->UpgradeRoom(id, *roomUpgrader, Level(), 0);
}

}  // namespace hotel
