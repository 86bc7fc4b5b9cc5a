/*
 * Looks up the room, rest room and ring around it once when enabled, and then sets the sign anew
 * on each update.
 */
#include "hotel/rooms/WithoutCleaner.h"

#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "ui/Indicator.h"

namespace game {

void WithoutCleaner::OnEnabled() {
  _room = GetNode().GetAbove<Apartment>();
  _restRoom = GetNode().GetAbove<RestingRoomController>();
  _ring = GetNode().Get<Indicator>();
  OnUpdate();
}

void WithoutCleaner::OnUpdate() {
  if (sign) sign->SetActive(!HasCleaner() || (_ring && _ring->InProcess()));
}

bool WithoutCleaner::HasCleaner() const {
  // A rest room is asked first; the apartment's wing counts only without one.
  if (_restRoom) return _restRoom->poolCleaner->Cleaner() != nullptr;
  const Hallway* wing = _room ? _room->ApartmentZone() : nullptr;
  // A missing wing or cleaner base counts as no cleaner, so the sign shows.
  return wing && wing->CleanerBase && wing->CleanerBase->upgrader->IsUnlocked();
}

}  // namespace game
