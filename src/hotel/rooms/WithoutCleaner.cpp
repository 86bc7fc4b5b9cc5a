#include "hotel/rooms/WithoutCleaner.h"

#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "ui/Indicator.h"

namespace game {

void WithoutCleaner::OnEnabled() {
  _room = GetNode().GetAbove<Apartment>();
  _ring = GetNode().Get<Indicator>();
  OnUpdate();
}

void WithoutCleaner::OnUpdate() {
  if (!sign) return;
  const Hallway* wing = _room ? _room->ApartmentZone() : nullptr;
  const bool hasCleaner = wing && wing->CleanerBase && wing->CleanerBase->upgrader->IsUnlocked();
  sign->SetActive(!hasCleaner || (_ring && _ring->InProcess()));
}

}  // namespace game
