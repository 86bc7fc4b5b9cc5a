#include "hotel/rooms/WithoutCleaner.h"

#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "ui/Indicator.h"

namespace game {

void WithoutCleaner::OnUpdate() {
  if (!sign) return;
  const auto* room = GetNode().GetAbove<Apartment>();
  const Hallway* wing = room ? room->ApartmentZone() : nullptr;
  const bool hasCleaner = wing && wing->CleanerBase && wing->CleanerBase->upgrader->IsUnlocked();
  const auto* ring = GetNode().Get<Indicator>();
  sign->SetActive(!hasCleaner || (ring && ring->InProcess()));
}

}  // namespace game
