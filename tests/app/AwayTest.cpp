/*
 * Checks what a hotel earns while the player is in another one or the game is closed. StartedGame
 * runs a whole game, Travel changes the hotel and Skip lets time pass without playing it. Income
 * from that time is expected on the reception's desk or in GetAllHotelIncome, not in the wallet.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/StoredMoney.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/Bills.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/StartedGame.h"

using namespace game;
using engine::TimeSpan;
using tests::StartedGame;

namespace {

float OnDesk() { return GetStoredMoney("Lobby.Reception", "Hotel_1"); }

Apartment& RoomOf(StartedGame& game, const std::string& id) {
  return FindUpgrader(game.Session(), id)->GetNode().Need<Apartment>();
}

}  // namespace

TEST_CASE("a hotel is as the player left it, plus what it earned meanwhile, paid once and up to its limit") {
  StartedGame game;
  game.furnished = {HotelId::Hotel_1};
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  FindUpgrader(game.Session(), "Zone_1.Room_02")->Upgrade(true, true);
  UpgradeRoom(game.Session(), *FindUpgrader(game.Session(), "Zone_1.Room_02"), 1, 0);
  RoomOf(game, "Zone_1.Room_02").SetDitry();
  const auto& stack = game.Session().Hotel->reseption->stack;
  game.Session().Hotel->bills->StackMoney(*stack, stack->GetNode().Position(), {game::Currency::Dollar, 120}, false);
  // Noted after the upgrades, so that the later comparison sees nothing but what the time away did
  // to the wallet.
  const float money = The<Wallet>().GetValue(game::Currency::Dollar);
  REQUIRE(OnDesk() == 120);

  REQUIRE(game.Travel(HotelId::Hotel_2));
  game.Skip(TimeSpan::FromHours(8));
  game.Step(240);  // until the next save
  REQUIRE(game.Travel(HotelId::Hotel_1));
  CHECK(The<Wallet>().GetValue(game::Currency::Dollar) == money);
  CHECK(FindUpgrader(game.Session(), "Zone_1.Room_02")->Level() == 1);
  CHECK(RoomOf(game, "Zone_1.Room_02").IsDirty());
  // 0.02 a second over 8 hours makes 576, which joins the 120 that lay there: about 696.
  CHECK(OnDesk() == doctest::Approx(120 + 0.02 * 8 * 3600).epsilon(0.01));  // one bought room

  const float earned = OnDesk();
  REQUIRE(game.Travel(HotelId::Hotel_2));
  REQUIRE(game.Travel(HotelId::Hotel_1));
  // The same 8 hours paid again would add another 576, far outside the tolerance of about 7.
  CHECK(OnDesk() == doctest::Approx(earned).epsilon(0.01));

  REQUIRE(game.Travel(HotelId::Hotel_2));
  game.Skip(TimeSpan::FromDays(30));
  game.Step(240);
  // 30 days at 0.02 a second would make 51840, so the 5000 here is the limit and not the sum
  // earned.
  CHECK(The<GameData>().GetAllHotelIncome(HotelId::Hotel_1) == 5000);
}

TEST_CASE("hotels go on earning while the game is closed") {
  const tests::TemporaryFolder save;
  {
    StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    The<GameData>().FindHotel(HotelId::Hotel_1)->UpgradeRoom("Zone_1.Room_01", 1, 0);
    REQUIRE(game.Travel(HotelId::Hotel_2));
  }
  StartedGame game(save.path);
  // The hours pass before the second game is playing, so they count as time in which it was
  // closed.
  game.Skip(TimeSpan::FromHours(8));
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(game.Session().hotel == HotelId::Hotel_2);
  CHECK(The<GameData>().GetAllHotelIncome(HotelId::Hotel_1) == doctest::Approx(576).epsilon(0.01));
}
