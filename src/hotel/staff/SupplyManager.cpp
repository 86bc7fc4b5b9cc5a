/*
 * Tells suppliers which item holders need stock. The suppliers of all storage rooms are gathered
 * once at the start; after that, each state event is passed to those that carry the holder's item
 * type.
 */
#include "hotel/staff/SupplyManager.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/ItemsHolderBase.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/staff/SupplierBase.h"
#include "hotel/staff/SupplyEvents.h"

namespace game {

void SupplyManager::Initialize(GameSession& gameSession) {
  _session = gameSession;
  for (const auto& storage : gameSession.Hotel->storages) {
    _bases.insert(_bases.end(), storage->Suppliers().begin(), storage->Suppliers().end());
  }
  The<GameEventSystem>().Listener.Add(this, &SupplyManager::Events_Listener);
}

void SupplyManager::Deinitialize() {
  // `_session` is set only by `Initialize`, so a manager that never started has no listener to
  // remove.
  if (_session) The<GameEventSystem>().Listener.Remove(this, &SupplyManager::Events_Listener);
}

void SupplyManager::Events_Listener(const IEvent& evt) {
  const auto* change = evt.As<OnSupplyItemStateChanged>();
  if (!change || !change->holder) return;
  for (const auto& base : _bases) {
    if (!base->Supplies(change->holder->itemType)) continue;
    // Only Empty makes the holder a target; None ends the errand just as Full does.
    if (change->itemState == SupplyItemState::Empty) {
      base->AddTarget(*change->holder);
    } else {
      base->RemoveTarget(*change->holder);
    }
  }
}

}  // namespace game
