#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"
#include "tests/hotel/Inn.h"

using namespace game;

TEST_CASE("the goal hint points at what matters most and can be paid") {
  tests::Inn inn(tests::GiveCleanerAndThirdRoom);
  auto& goals = inn.hotel->GetNode().Add<CharacterGoalsHandler>();
  auto& reports = inn.Record<AnalyticsGoalHintUsed>();
  auto& flights = inn.Record<SimpleShowEvent>();
  const auto ask = [&](float money) {
    The<Wallet>().SetValue(Currency::Dollar, money);
    The<GameEventSystem>().Emit(ShowCurrentGoalEvent{});
    return reports.back().itemName;
  };
  CHECK(ask(0) == "Zone_1.Room_01");
  CHECK(ask(30) == "Zone_1.Room_02");
  CHECK(ask(1000) == "Zone_1.Room_01");
  CHECK(flights.back().target == FindUpgrader(*inn.session, "Zone_1.Room_01")->UnlockZoneRoot());

  // A wing that lacks only goods comes after everything that money can buy.
  BaseUpgrader& wing = *FindUpgrader(*inn.session, "Zone_2");
  const auto cost = wing.NextUpgradeCost();
  const Cost whole = *cost;
  wing.SetWasLastUpgradeUnlocked(true);
  CHECK(ask(1000) == "Zone_2");
  cost->SetAllPrice(0);
  cost->transferItems = {{TransferableItemType::ToiletPaper, 3}};
  CHECK(ask(1000) == "Zone_1.Room_01");
  CHECK(ask(0) == "Zone_2");
  *cost = whole;
  wing.SetWasLastUpgradeUnlocked(false);

  // The zone of an event comes after all that can be bought, however dear that is.
  BaseUpgrader& later = *FindUpgrader(*inn.session, "Zone_7");
  goals.AddEndGamePoint(later);
  CHECK(ask(0) == "Zone_1.Room_01");
  goals.RemoveEndGamePoint(later);
  // A player who has bought everything is led to the world above.
  auto& visits = inn.Record<BuilderVisit>();
  CHECK(visits.empty());
  UnlockAll(*inn.hotel);
  const std::size_t before = flights.size();
  CHECK(ask(1000).empty());
  CHECK(flights.size() == before);
  CHECK(visits.size() == 1);
}
