#include "hotel/rooms/StorageRoom.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/staff/SupplierBase.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace game {

namespace {

constexpr float kClosedPrice = 100500;  // it is opened by the course of the game, not bought

}  // namespace

void StorageRoom::Describe(engine::Fields<StorageRoom>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&StorageRoom::upgrader>("upgrader")
      .Add<&StorageRoom::isUnlcokedByDefault>("isUnlcokedByDefault")
      .Add<&StorageRoom::centerPoint>("centerPoint");
}

void StorageRoom::Initialize(GameSession& session) {
  for (StorageShelf* shelf : GetNode().GetAllBelow<StorageShelf>(true)) {
    if (!shelf->GetNode().IsActiveSelf()) continue;
    shelf->Initialize(session);
    _shelves.emplace_back(shelf);
  }
  const Price price{The<HotelsData>().GetCurrencyByHotel(session.hotel), isUnlcokedByDefault ? 0 : kClosedPrice};
  const auto upgrade = std::make_shared<RoomUpgrader::RoomUpgradeData>();
  upgrade->target = *this;
  const bool isNeeded = std::ranges::any_of(session.Hotel->UpgradableObjects, [this](const auto& other) {
    return other->IsUnlocked() && IsNeededFor(*other);
  });
  upgrade->level = The<HotelData>().IsUnlockedItem(id) || isNeeded ? 1 : 0;
  upgrade->costs = std::make_shared<CostData>(CostData{id, {game::Cost{{price}, {}}}});
  upgrader->Initialize(upgrade);
  for (SupplierBase* base : GetNode().GetAllBelow<SupplierBase>(true)) {
    base->Initialize(session, _shelves);
    _suppliers.emplace_back(base);
  }
  The<GameEventSystem>().Listener.Add(this, &StorageRoom::Events_Listener);
}

bool StorageRoom::IsNeededFor(const BaseUpgrader& bought) const {
  const auto used = bought.LinkedObject() ? bought.LinkedObject()->UsedItems() : std::vector<TransferableItemType>();
  return std::ranges::any_of(_shelves,
                             [&used](const auto& shelf) { return std::ranges::count(used, shelf->itemType) > 0; });
}

/// The first thing that needs its goods opens it, until a lesson does.
void StorageRoom::Events_Listener(const IEvent& evt) {
  const auto* bought = evt.As<ItemUpgradeEvent>();
  if (bought && !IsUnlocked() && IsNeededFor(*bought->item)) ForceUnlock();
}

bool StorageRoom::IsUnlocked() const { return upgrader->IsUnlocked(); }
void StorageRoom::ForceUnlock() { upgrader->Upgrade(false, false); }

}  // namespace game
