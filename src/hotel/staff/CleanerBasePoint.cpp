/*
 * Starts the upgrader that hires a cleaner, for a hallway or for a resting room. Both go through
 * Open, which puts the saved level, the costs and the table of levels into one record. They pass
 * different tables, and the hallway's base also tells the upgrader its hallway.
 */
#include "hotel/staff/CleanerBasePoint.h"

#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "hotel/staff/PoolCleaner.h"

namespace game {

void CleanerBasePoint::Describe(engine::Fields<CleanerBasePoint>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&CleanerBasePoint::cleanerWaitPoint>("cleanerWaitPoint")
      .Add<&CleanerBasePoint::upgrader>("upgrader");
}

void CleanerBasePoint::Initialize(GameSession&, Hallway& parent) {
  // Set before Open, because CleanerUpgrader::Start puts this hallway into the event that pairs it
  // with the cleaner.
  upgrader->ApartmentZone = parent;
  Open(The<RemoteData>().cleanerUpgradeSpeedData);
}

void CleanerBasePoint::Open(const std::vector<CleanerUpgradeSpeedData>& levels) {
  const CleanerUnlockInfo* saved = The<HotelData>().GetCleanerUpgrades(id);
  const auto upgrade = std::make_shared<CleanerUpgrader::CleanerUpgradeData>();
  upgrade->target = *this;
  upgrade->level = saved ? saved->level : 0;
  upgrade->costs = GetRoomUnlockData(id);
  upgrade->levels = levels;
  upgrader->Initialize(upgrade);
}

void PoolCleanerBase::Initialize(GameSession&) { Open(The<RemoteData>().poolCleanerUpgradeData); }

// Searched anew below the wait point on each call, so there is no stored reference to keep up to
// date.
PoolCleaner* PoolCleanerBase::Cleaner() const { return cleanerWaitPoint->GetBelow<PoolCleaner>(true); }

}  // namespace game
