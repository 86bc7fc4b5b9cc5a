/*
 * Prepares a storage room for a session: it builds the upgrade with a single cost that the
 * upgrader works from, then initializes the shelves and suppliers below the room's node. After
 * that it listens to the session's events, and buying a toilet opens the room through
 * `ForceUnlock`. Whether the room is open is asked of the upgrader alone; no second flag is kept
 * here.
 */
#include "hotel/StorageRoom.h"

#include "hotel/Hotel.h"
#include "hotel/StorageShelf.h"
#include "progression/RoomUpgrader.h"
#include "progression/UpgradeEvents.h"
#include "staff/SupplierBase.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsData.h"

namespace hotel {

namespace {

constexpr float kClosedPrice = 100500;  // it is opened by the course of the game, not bought

}  // namespace

void StorageRoom::Describe(engine::Fields<StorageRoom>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&StorageRoom::upgrader>("upgrader")
      .Add<&StorageRoom::isUnlcokedByDefault>("isUnlcokedByDefault")
      .Add<&StorageRoom::centerPoint>("centerPoint");
}

void StorageRoom::Initialize(startup::GameSession& session) {
  const startup::GameData& game = *session.GameData;
  const ui::Price price{game.hotelsData->GetCurrencyByHotel(session.hotel), isUnlcokedByDefault ? 0 : kClosedPrice};
  const auto upgrade = std::make_shared<progression::RoomUpgrader::RoomUpgradeData>();
  upgrade->target = *this;
  const bool hasToilet = session.Hotel->FindUnlockedRoomOfType(progression::UpgradeEventType::Toilet) != nullptr;
  // The condition takes in the whole `||`: a saved unlock or a toilet that is already open gives
  // level 1, otherwise 0. A toilet opened earlier has to be looked up here, because the listener
  // is only added at the end of this method.
  upgrade->level = game.IsUnlockedItem(id) || hasToilet ? 1 : 0;
  upgrade->savedOptions = {0};
  upgrade->costs = std::make_shared<ui::CostData>(ui::CostData{id, {ui::Cost{{price}, {}}}});
  upgrader->Initialize(upgrade);

  // Shelves come before suppliers, who are given the filled `_shelves`. A shelf whose own node is
  // switched off is neither initialized nor listed.
  for (StorageShelf* shelf : GetNode().GetAllBelow<StorageShelf>(true)) {
    if (!shelf->GetNode().IsActiveSelf()) continue;
    shelf->Initialize(session);
    _shelves.emplace_back(shelf);
  }
  for (staff::SupplierBase* base : GetNode().GetAllBelow<staff::SupplierBase>(true)) {
    base->Initialize(session, _shelves);
    _suppliers.emplace_back(base);
  }
  session.Events->Listener.Add(this, &StorageRoom::Events_Listener);
}

/// The first toilet opens it, until a lesson does.
void StorageRoom::Events_Listener(const core::IEvent& evt) {
  const auto* bought = evt.As<progression::ItemUpgradeEvent>();
  const bool isToilet = bought && bought->item->upgradeEventType == progression::UpgradeEventType::Toilet;
  // Without the second check, another toilet would run the upgrade again on an open room.
  if (isToilet && !IsUnlocked()) ForceUnlock();
}

bool StorageRoom::IsUnlocked() const { return upgrader->IsUnlocked(); }
void StorageRoom::ForceUnlock() { upgrader->Upgrade(false, false); }

}  // namespace hotel
