#pragma once

#include "core/ServiceLocator.h"
#include "progression/BaseUpgrader.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsController.h"
#include "tests/support/TestRun.h"

namespace tests {

/// A game with a small balance: 10 levels a prestige in every hotel, 100 stars each.
class TestGame {
 public:
  TestGame();
  ~TestGame() { core::ClearServices(); }

  /// Reads the saved game, as a new start does.
  void Start();
  /// A session with the given upgraders, announced as loaded.
  startup::GameSession& OpenHotel(startup::HotelId hotel, const std::vector<std::string>& upgraders = {});
  void CloseHotel();
  progression::BaseUpgrader& Upgrader(const std::string& id) { return *session->FindUpgrader(id); }
  /// What a purchase does to it.
  void Upgrade(const std::string& id, int level);

  std::function<void(startup::GameSession&)> beforeLoaded;  // sets up what a test needs in the hotel

  TestRun run;
  std::shared_ptr<startup::GameData> data;
  startup::HotelsController& hotels;
  engine::Ref<startup::GameSession> session;
};

}  // namespace tests
