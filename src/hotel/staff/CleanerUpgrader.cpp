/*
 * Puts a hired cleaner to work and gives him the speeds of his level. Start prepares him and then
 * announces him on the event bus, where CleaningManager picks up a hallway's cleaner. The variant
 * for resting rooms replaces just Start, and shares training, wait point and saving.
 */
#include "hotel/staff/CleanerUpgrader.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/Cleaner.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/Events.h"
#include "hotel/staff/PoolCleaner.h"

namespace game {

Cleaner* CleanerUpgrader::Cleaner() const { return workers.empty() ? nullptr : workers[0]->Get<game::Cleaner>(); }

// The place is ignored, as there is one wait point for whoever is hired here.
engine::Node& CleanerUpgrader::WaitPoint(int) const { return *GetNode().Need<CleanerBasePoint>().cleanerWaitPoint; }

void CleanerUpgrader::Train(engine::Node& worker, int step, int skinLevel, bool useVfx) {
  // The cast throws std::bad_cast if the upgrader was started with another kind of record.
  const auto& level = RowOf(dynamic_cast<const CleanerUpgradeData&>(*data).levels, step);
  // Asks for the common base, so that this also works for a PoolCleaner.
  auto& cleaner = worker.Need<CleaningWorker>();
  cleaner.SetLevel(skinLevel, level.speedMovement, useVfx);
  cleaner.SetCleaningSpeed(level.serveTime);
}

void CleanerUpgrader::Start(engine::Node& worker, int place) {
  auto& cleaner = worker.Need<game::Cleaner>();
  cleaner.Initialize(*session, WaitPoint(place));
  // Emitted after Initialize, so that listeners receive a cleaner who already has his session and
  // wait point.
  The<GameEventSystem>().Emit(BuyCleanerEvent{cleaner, *this, ApartmentZone});
}

void PoolCleanerUpgrader::Start(engine::Node& worker, int place) {
  auto& cleaner = worker.Need<PoolCleaner>();
  cleaner.Initialize(*session, WaitPoint(place));
  The<GameEventSystem>().Emit(BuyPoolCleanerEvent{cleaner, *this});
}

void CleanerUpgrader::SaveLevel(int level) { The<HotelData>().UpgradeCleaner(Id(), level); }

}  // namespace game
