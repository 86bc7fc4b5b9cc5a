/*
 * Supplies the cleaner's part of the hiring done by WorkerUpgrader: where to wait, what a level
 * gives, how work starts and how the level is saved.
 */
#include "staff/CleanerUpgrader.h"

#include "hotel/Hallway.h"
#include "staff/Cleaner.h"
#include "staff/CleanerBasePoint.h"
#include "staff/Events.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"

namespace staff {

// Null until somebody is hired; later workers in the list are ignored.
Cleaner* CleanerUpgrader::Cleaner() const { return workers.empty() ? nullptr : workers[0]->Get<staff::Cleaner>(); }

engine::Node& CleanerUpgrader::WaitPoint(int) const { return *GetNode().Need<CleanerBasePoint>().cleanerWaitPoint; }

void CleanerUpgrader::Train(engine::Node& worker, int step, int skinLevel, bool useVfx) {
  // The data must be a CleanerUpgradeData, or the cast throws. The step picks the row of speeds,
  // while skinLevel is passed on separately.
  const auto& level = RowOf(dynamic_cast<const CleanerUpgradeData&>(*data).levels, step);
  auto& cleaner = worker.Need<staff::Cleaner>();
  cleaner.SetLevel(skinLevel, level.speedMovement, useVfx);
  cleaner.SetCleaningSpeed(level.serveTime);
}

void CleanerUpgrader::Start(engine::Node& worker, int place) {
  auto& cleaner = worker.Need<staff::Cleaner>();
  cleaner.Initialize(*session, WaitPoint(place));
  // Sent after Initialize, so that listeners receive a cleaner who already has a session and a
  // waiting place.
  session->Events->Emit(BuyCleanerEvent{cleaner, *this, ApartmentZone});
}

void CleanerUpgrader::SaveLevel(int level) { session->GameData->UpgradeCleaner(Id(), level); }

}  // namespace staff
