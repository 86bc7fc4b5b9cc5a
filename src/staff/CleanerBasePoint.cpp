/*
 * Prepares the upgrader of a hallway's cleaner by gathering the saved level, the costs and the
 * speed table into one data object.
 */
#include "staff/CleanerBasePoint.h"

#include "hotel/Hallway.h"
#include "staff/CleanerUpgrader.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"

namespace staff {

void CleanerBasePoint::Describe(engine::Fields<CleanerBasePoint>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&CleanerBasePoint::cleanerWaitPoint>("cleanerWaitPoint")
      .Add<&CleanerBasePoint::upgrader>("upgrader");
}

void CleanerBasePoint::Initialize(startup::GameSession& session, hotel::Hallway& parent) {
  startup::GameData& game = *session.GameData;
  const startup::CleanerUnlockInfo* saved = game.GetCleanerUpgrades(id);
  const auto upgrade = std::make_shared<CleanerUpgrader::CleanerUpgradeData>();
  upgrade->target = *this;
  // No saved record means that the cleaner starts at level 0.
  upgrade->level = saved ? saved->level : 0;
  upgrade->costs = game.GetRoomUnlockData(id);
  upgrade->levels = game.currentRemoteData->cleanerUpgradeSpeedData;
  // Set before Initialize, so that the hallway is known whenever the upgrader's Start puts it into
  // BuyCleanerEvent.
  upgrader->ApartmentZone = parent;
  upgrader->Initialize(upgrade);
}

}  // namespace staff
