/*
 * Decides which shelves of a storage room are visible and whether the room is open. Initialize
 * collects the shelves, matches them by item type with the hotel's upgradable objects, and derives
 * the room's level from the unlocked ones. Later purchase events show further shelves and can open
 * the room.
 */
#include "hotel/rooms/StorageRoom.h"

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/staff/SupplierBase.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace game {

namespace {

constexpr float kClosedPrice = 100500;  // placeholder: the room isn't for sale, but opens in the course of the game

}  // namespace

void StorageRoom::Describe(engine::Fields<StorageRoom>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&StorageRoom::upgrader>("upgrader")
      .Add<&StorageRoom::isUnlcokedByDefault>("isUnlcokedByDefault")
      .Add<&StorageRoom::centerPoint>("centerPoint");
}

void StorageRoom::Initialize(GameSession& session) {
  for (StorageShelf* shelf : GetNode().GetAllBelow<StorageShelf>(true)) {
    // Shelves that are switched off at this point never enter `_shelves`, so no purchase shows
    // them later.
    if (!shelf->GetNode().IsActiveSelf()) continue;
    shelf->Initialize(session);
    _shelves.emplace_back(shelf);
  }
  bool isNeeded = false;
  // Hiding is a pass of its own because several objects can use the same goods. In a single loop,
  // a locked object could hide the shelf that an unlocked one before it had just shown. Shelves
  // that no object uses stay as they are.
  for (const auto& other : session.Hotel->UpgradableObjects) {
    for (StorageShelf* shelf : ShelvesFor(*other)) shelf->GetNode().SetActive(false);
  }
  // `|=` doesn't short-circuit, so each unlocked object shows its shelves even when `isNeeded` is
  // already true.
  for (const auto& other : session.Hotel->UpgradableObjects) isNeeded |= other->IsUnlocked() && ShowShelvesFor(*other);
  const Price price{The<HotelsData>().GetCurrencyByHotel(session.hotel), isUnlcokedByDefault ? 0 : kClosedPrice};
  const auto upgrade = std::make_shared<BaseUpgrader::BaseUpgradeData>();
  upgrade->target = *this;
  // The condition covers both parts: the level is 1 if the room was saved as unlocked or an
  // unlocked object needs it.
  upgrade->level = The<HotelData>().IsUnlockedItem(id) || isNeeded ? 1 : 0;
  upgrade->costs = std::make_shared<CostData>(CostData{id, {game::Cost{{price}, {}}}});
  upgrader->Initialize(upgrade);
  // Has to follow the first loop, since the suppliers are given the shelves it collected.
  for (SupplierBase* base : GetNode().GetAllBelow<SupplierBase>(true)) {
    base->Initialize(session, _shelves);
    _suppliers.emplace_back(base);
  }
  The<GameEventSystem>().Listener.Add(this, &StorageRoom::Events_Listener);
}

std::vector<StorageShelf*> StorageRoom::ShelvesFor(const BaseUpgrader& user) const {
  std::vector<StorageShelf*> found;
  const auto used = user.GetNode().Need<BaseObject>().UsedItems();
  for (const auto& shelf : _shelves) {
    if (Contains(used, shelf->itemType)) found.push_back(shelf.Get());
  }
  return found;
}

/// Shows the shelves with the goods that `user` needs. False when there are none.
bool StorageRoom::ShowShelvesFor(const BaseUpgrader& user) const {
  const auto shelves = ShelvesFor(user);
  for (StorageShelf* shelf : shelves) shelf->GetNode().SetActive(true);
  return !shelves.empty();
}

/// Buying the first object that needs goods from here opens the room, unless it is open already.
void StorageRoom::Events_Listener(const IEvent& evt) {
  const auto* bought = evt.As<ItemUpgradeEvent>();
  // ShowShelvesFor comes before the IsUnlocked check because a purchase must show its shelves in
  // an open room too.
  if (bought && ShowShelvesFor(*bought->item) && !IsUnlocked()) ForceUnlock();
}

bool StorageRoom::IsUnlocked() const { return upgrader->IsUnlocked(); }
void StorageRoom::ForceUnlock() { upgrader->Upgrade(false, false); }

}  // namespace game
