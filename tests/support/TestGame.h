#pragma once

#include "core/HotelId.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/TestRun.h"

namespace game {
class GameData;
}

namespace tests {

/// A game with a small balance: 10 levels a prestige in every hotel, 100 stars each.
class TestGame {
 public:
  TestGame();

  /// Reads the saved game, as a new start does.
  void Start();
  /// A session with the given upgraders, announced as loaded.
  game::GameSession& OpenHotel(game::HotelId hotel, const std::vector<std::string>& upgraders = {});
  void CloseHotel();
  game::BaseUpgrader& Upgrader(const std::string& id) { return *FindUpgrader(*session, id); }
  /// Sets its level and announces that, as a purchase does.
  void Upgrade(const std::string& id, int level);

  std::function<void(game::GameSession&)> beforeLoaded;  // sets up what a test needs in the hotel

  TestRun run;
  std::shared_ptr<game::GameData> data;
  game::HotelsController& hotels;
  engine::Ref<game::GameSession> session;
};

}  // namespace tests
