#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"

using namespace game;

TEST_CASE("the goal hint points at what matters most and can be paid") {
  tests::Inn inn(tests::GiveThirdRoom);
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

  // A wing that waits only for goods steps back behind whatever money can buy.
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
  UnlockAll(*inn.hotel);
  const std::size_t before = flights.size();
  auto& visits = inn.Record<BuilderVisit>();
  CHECK(ask(1000).empty());
  CHECK(flights.size() == before);
  CHECK(visits.empty());

  // Once the hotel has its top level, the player is shown the one that he left unfinished.
  tests::ProvideNew<SpecialHotelsService>();
  GameData& game = The<GameData>();
  game.UnlockHotel(HotelId::Hotel_2);
  The<HotelData>().upgradeLevel = game.GetHotelMaxLevel(HotelId::Hotel_1, false);
  ask(1000);
  REQUIRE(visits.size() == 1);
  CHECK(visits[0].hotel == HotelId::Hotel_2);
}
