/*
 * Passes changes in a holder's supplies on to the supplier bases that carry its item type. The
 * bases are collected once, in Initialize, so a storage room must have its suppliers by then.
 */
#include "staff/SupplyManager.h"

#include "hotel/Hotel.h"
#include "hotel/StorageRoom.h"
#include "player/ItemsHolderBase.h"
#include "staff/SupplierBase.h"
#include "staff/SupplyEvents.h"
#include "startup/GameSession.h"

namespace staff {

void SupplyManager::Initialize(startup::GameSession& gameSession) {
  _session = gameSession;
  for (const auto& storage : gameSession.Hotel->storages) {
    _bases.insert(_bases.end(), storage->Suppliers().begin(), storage->Suppliers().end());
  }
  gameSession.Events->Listener.Add(this, &SupplyManager::Events_Listener);
}

void SupplyManager::Deinitialize() {
  if (_session) _session->Events->Listener.Remove(this, &SupplyManager::Events_Listener);
}

void SupplyManager::Events_Listener(const core::IEvent& evt) {
  const auto* change = evt.As<OnSupplyItemStateChanged>();
  if (!change || !change->holder) return;
  for (const auto& base : _bases) {
    if (!base->Supplies(change->holder->itemType)) continue;
    // Only Empty makes the holder a target. None and Full both withdraw it, from each base that
    // supplies the type.
    if (change->itemState == SupplyItemState::Empty) {
      base->AddTarget(*change->holder, change->itemsToFill);
    } else {
      base->RemoveTarget(*change->holder);
    }
  }
}

}  // namespace staff
