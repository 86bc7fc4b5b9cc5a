#include "hotel/staff/CleanerBasePoint.h"

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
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
  upgrader->ApartmentZone = parent;
  Open(The<GameData>().currentRemoteData->cleanerUpgradeSpeedData);
}

void CleanerBasePoint::Open(const std::vector<CleanerUpgradeSpeedData>& levels) {
  GameData& game = The<GameData>();
  const CleanerUnlockInfo* saved = game.GetCleanerUpgrades(id);
  const auto upgrade = std::make_shared<CleanerUpgrader::CleanerUpgradeData>();
  upgrade->target = *this;
  upgrade->level = saved ? saved->level : 0;
  upgrade->costs = game.GetRoomUnlockData(id);
  upgrade->levels = levels;
  upgrader->Initialize(upgrade);
}

void PoolCleanerBase::Initialize(GameSession&) { Open(The<GameData>().currentRemoteData->poolCleanerUpgradeData); }

PoolCleaner* PoolCleanerBase::Cleaner() const { return cleanerWaitPoint->GetBelow<PoolCleaner>(true); }

}  // namespace game
