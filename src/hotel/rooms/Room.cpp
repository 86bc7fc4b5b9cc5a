/*
 * Joins a room's saved progress and costs to its RoomUpgrader, which then holds the level, the
 * premium state and the hallway; the room's own getters only pass these on. Initialize must
 * therefore run before they are asked. It also starts the furniture found below the room's node,
 * which Deinitialize shuts down again.
 */
#include "hotel/rooms/Room.h"

#include "core/ServiceLocator.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Furniture.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace game {

void Room::Describe(engine::Fields<Room>& fields) {
  fields.Inherit<BaseObject>().Add<&Room::roomUpgrader>("roomUpgrader");
}

void Room::Initialize(const RoomUnlockInfo* roomInfo, std::shared_ptr<CostData> costs, engine::Camera* worldCamera) {
  const auto upgrade = std::make_shared<RoomUpgrader::RoomUpgradeData>();
  upgrade->target = *this;
  upgrade->costs = std::move(costs);
  // A room not bought yet has nothing saved, and the upgrade data keeps its default level and
  // options.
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
    // Furniture may have been destroyed since Initialize collected it.
    if (item) item->Deinitialize();
  }
}

int Room::Level() const { return roomUpgrader->Level(); }
bool Room::IsPremium() const { return roomUpgrader->IsPremium(); }
BaseUpgrader& Room::Upgrader() const { return *roomUpgrader; }
Hallway* Room::ApartmentZone() const { return roomUpgrader->ApartmentZone.Get(); }
void Room::SetApartmentZone(Hallway* hallway) { roomUpgrader->ApartmentZone = hallway; }

/// This level is free, but brings the same stars as a bought one: the hotel would add them at its next start anyway.
void Room::ForceUnlock() {
  roomUpgrader->Upgrade(false, true);
  roomUpgrader->CheckUpgradeLimited();
  GameSession& session = The<GameSession>();
  // Level() is read after the upgrade, so the new level is saved and rewarded: a room at level 0
  // is stored with level 1.
  UpgradeRoom(session, *roomUpgrader, Level(), 0);
  session.CollectStars(GetStarsForItemUpgrade(UpgradeEventType::Room, Level()), GetNode().Position(), "room", 1);
}

}  // namespace game
