/*
 * Checks how the price list of the balance, the player's own remaining payments and the prestige
 * of the hotel combine into what is paid and earned. SetRemote replaces the list for "Room".
 * GetRoomUnlockData then compares the saved remainder with that list and corrects the saved record
 * in place, so the order of list changes, payments and reads matters. The reward cases set base
 * amounts in RemoteData and read them back scaled by prestige.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/prefs/Preferences.h"
#include "tests/support/TestGame.h"

using namespace game;
using enum game::Currency;
using game::Cost;
using game::UpgradeEventType;
using tests::TestGame;

namespace {

// Holds the index of the level whose price the player was last shown. With 1 stored, a partial
// payment on costs[1] is kept; with nothing stored, that level returns to its full price.
constexpr const char* kShownKey = "WasLastUpgradeUnlockedRoom_Hotel_1";

// With no towels the list of goods stays empty, which differs from an entry with 0 pieces left to
// bring.
Cost Of(float price, int towels = 0) {
  Cost cost{{{Dollar, price}}, {}};
  if (towels) cost.transferItems = {{game::TransferableItemType::Towel, towels}};
  return cost;
}

void SetRemote(std::vector<Cost> costs) { The<RemoteData>().pricesByPrestige = {{{{"Room", std::move(costs)}}}}; }

// Not a plain read: the call to GetRoomUnlockData brings the saved record into line with the
// current list first.
std::vector<float> Left() {
  std::vector<float> left;
  for (const Cost& cost : GetRoomUnlockData("Room")->costs) left.push_back(cost.prices.at(0).value);
  return left;
}

}  // namespace

TEST_CASE("when the price list changes, what is left to pay follows it") {
  TestGame game;
  SetRemote({Of(30), Of(140), Of(280)});
  // The record is shared with the saved game, so writing through this pointer acts as a payment.
  // Here level one is paid, half of the second is left, and 100 of the third.
  const auto saved = GetRoomUnlockData("Room");
  saved->costs[0].prices[0].value = 0;
  saved->costs[1].prices[0].value = 70;
  saved->costs[2].prices[0].value = 100;

  SUBCASE("a partial payment for the level on sale stays, later levels cost their full price") {
    game.run.app.preferences.SetInt(kShownKey, 1);
    CHECK(Left() == std::vector{0.0f, 70.0f, 280.0f});
    CHECK(GetRoomUnlockData("Room") == saved);
    // What is left can't exceed the new price: 70 becomes 50. The paid level stays at 0, although
    // the list asks 10 for it now.
    SetRemote({Of(10), Of(50), Of(60)});
    CHECK(Left() == std::vector{0.0f, 50.0f, 60.0f});
  }
  SUBCASE("a partial payment also stays after a level that was a gift") {
    game.run.app.preferences.SetInt(kShownKey, 1);
    // The first level still has its full price open, as nobody paid for it. The room's own level
    // shows that the second one is on sale.
    saved->costs[0].prices[0].value = 30;
    The<HotelData>().UpgradeRoom("Room", 1, 0);
    CHECK(Left() == std::vector{30.0f, 70.0f, 280.0f});
  }
  SUBCASE("a level that was never shown costs its full price") { CHECK(Left() == std::vector{0.0f, 140.0f, 280.0f}); }
  SUBCASE("levels come and go with the list, and paying never changes it") {
    SetRemote({Of(30), Of(140), Of(280), Of(400)});
    CHECK(Left().size() == 4);
    // The payment goes into the saved record, and the list must still say 400 for later
    // comparisons.
    saved->costs[3].prices[0].value = 0;
    CHECK(GetRoomUnlockDataRemote("Room")->costs[3].prices[0].value == 400);
    SetRemote({Of(30)});
    CHECK(Left() == std::vector{0.0f});
  }
  SUBCASE("no more goods are left to bring than the list asks for, and what was brought stays brought") {
    SetRemote({Of(30, 17), Of(140, 17), Of(280, 17)});
    saved->costs = {Of(30, 0), Of(140, 5), Of(280, 17)};
    // Of(30, 0) has no entry for goods, so one with 0 left is put in by hand to stand for towels
    // already brought.
    saved->costs[0].transferItems = {{game::TransferableItemType::Towel, 0}};
    SetRemote({Of(30, 8), Of(140, 8), Of(280, 8)});
    // Called for its effect on the record. Each remainder becomes the smaller of itself and the 8
    // now asked for: 0, 5 and 17 turn into 0, 5 and 8.
    Left();
    for (const int level : {0, 1, 2})
      CHECK(saved->costs[level].transferItems.at(0).value == std::array{0, 5, 8}[level]);
  }
  SUBCASE("when the list no longer asks for goods, a small price remains in their place") {
    // The money is paid and 3 towels are open. Without the price of 10 nothing would be left to
    // pay once the list drops its goods.
    saved->costs[1] = Of(0, 3);
    game.run.app.preferences.SetInt(kShownKey, 1);
    CHECK(Left() == std::vector{0.0f, 10.0f, 280.0f});
    CHECK(saved->costs[1].transferItems.empty());
  }
}

TEST_CASE("an object without a price costs a log line, and what is left to pay is in the currencies of the list") {
  TestGame game;
  game.data->SwitchCurrentHotel(HotelId::Hotel_2);
  SetRemote({Of(30)});
  // Creates a remainder in dollars, so the next list, in Dollar2 and Gem, meets a saved record in
  // a currency it doesn't use. The new prices then apply in full.
  GetRoomUnlockData("Room");
  SetRemote({{{{Dollar2, 30}, {Gem, 2}}, {}}});
  CHECK(GetRoomUnlockData("Room")->costs[0].prices == std::vector<game::Price>{{Dollar2, 30}, {Gem, 2}});
  CHECK(!GetRoomUnlockData("Pool"));
  CHECK(game.run.log.Count("<color=red>No prices for room Pool</color>") == 1);
}

TEST_CASE("prestige multiplies what is earned") {
  TestGame game;
  RemoteData& balance = The<RemoteData>();
  balance.moneyCountInStack = 3;
  balance.vendingUseReward = 20;
  balance.wishTips = {Dollar, 40};
  balance.prestigeUpgradeRewardSoft.value = 400;
  balance.prestigeUpgradeReward = {{Dollar, 30}, {Dollar, 60}};
  CHECK(MoneyCountInStack() == 3);
  // The scaler for prestige 1 is 2.5 here: 3 becomes 7.5, the reward of 20 becomes 50, and the tip
  // of 40 becomes 100. Prestige 0 leaves the amounts as they are.
  The<HotelData>().prestigeLevel = 1;
  CHECK(MoneyCountInStack() == 8);  // 7.5, rounded
  CHECK(GetServiceUseReward(UpgradeEventType::Coffee) == 50);
  CHECK(GetServiceUseReward(UpgradeEventType::Cinema) == 0);
  CHECK(GetGuestReward() == game::Price{Dollar, 100});
  CHECK(GetUpgradeRoomData(2, false).rentPrice.value == 25);
  // The hotel has no premium data for level 2; the call still returns usable data and logs what is
  // missing.
  CHECK(GetUpgradeRoomData(2, true).tips.value == 5);
  CHECK(game.run.log.Count("Premium room income data not found! Add level 2 premium data to Hotel_1") == 1);
  CHECK(GetPrestigeUpgradeRewardByLevel(HotelId::Hotel_1, 9) == std::vector<game::Price>{{Dollar, 1800}, {Token, 60}});
}
