/*
 * Checks which rooms go short when the stations don't give enough for all. Supply is dealt out in
 * the order in which levels were bought, so a late purchase is the first to lack it. The subcases
 * go on from two rooms at level 1 and one station, which leaves 2 of its 10 unused.
 */
#include "economy/progress/RoomSupply.h"

#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/HotelData.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"

using namespace game;
using enum SupplyType;

namespace {

/// Rooms that need 4 of electricity for each level, and a station that gives 10.
struct House {
  tests::TestRun run;
  HotelData hotel;
  RemoteData balance;

  House() {
    hotel.id = balance.id = HotelId::Hotel_1;
    tests::Provide<BuilderConfig>(std::make_shared<BuilderConfig>());
    The<BuilderConfig>().stations = {{"Power", HotelId::Hotel_1, Electricity, {{.rewardAmountAdditive = 10}}}};
    tests::Provide<RoomUpgradeData>(std::make_shared<RoomUpgradeData>());
    RoomUpgradeData::OptionsByLevel designs{HotelId::Hotel_1, 1, std::vector<RoomUpgradeData::PopupOptionInfo>(3)};
    designs.options[2].isHard = true;
    The<RoomUpgradeData>().roomUpgradeOptions = {designs};
    ResourceInfoByPrestige needs;
    for (const char* room : {"A", "B"}) {
      // Levels are indexed from 0 here. The second list of amounts is for designs marked `isHard`:
      // at index 1 they need 1 instead of 4.
      needs.infos.push_back({room, {{0, {{Electricity, 4}}, {}}, {1, {{Electricity, 4}}, {{Electricity, 1}}}}});
    }
    balance.resourcesConditions = {needs};
  }
};

}  // namespace

TEST_CASE("the latest level bought is the first that goes short") {
  House house;
  house.hotel.UpgradeRoom("A", 1, 0);
  house.hotel.UpgradeRoom("B", 1, 0);
  // Without a station there is no supply, so both rooms lack even their first level.
  CHECK(SortRoomsBySupply(house.hotel, house.balance).insufficient == std::vector<std::string>{"A", "B"});
  house.hotel.LevelUpSupplyStation("Power");
  CHECK(SortRoomsBySupply(house.hotel, house.balance).insufficient.empty());
  SUBCASE("an ordinary design needs the full amount") {
    // The need grows to 4 + 4 + 4 = 12, more than the 10 there are, and the newest level belongs
    // to A.
    house.hotel.UpgradeRoom("A", 2, 0);
    const RoomsBySupply rooms = SortRoomsBySupply(house.hotel, house.balance);
    CHECK(rooms.sufficient == std::vector<std::string>{"B"});
    CHECK(rooms.insufficient == std::vector<std::string>{"A"});
    CHECK(rooms.lacking == std::vector<std::vector<SupplyType>>{{Electricity}});
  }
  SUBCASE("a design that is paid with gems needs less") {
    // The last argument is the index of the design, and 2 is the hard one: 8 + 1 = 9 leaves 1 of
    // the 10.
    house.hotel.UpgradeRoom("A", 2, 2);
    CHECK(SortRoomsBySupply(house.hotel, house.balance).insufficient.empty());
    CHECK(GetSupplyBalance(house.hotel, SumRoomNeeds(house.hotel, house.balance)) == SupplyAmounts{{Electricity, 1}});
  }
  SUBCASE("levels that an old release didn't note count as the earliest") {
    house.hotel.UpgradeRoom("B", 2, 0);
    // Only A's level stays noted. B's two levels therefore come first and take 8, and the 4 for A
    // exceed the remaining 2, although B was upgraded last.
    house.hotel.roomsUpgradeOrder = {{"A", 1}};
    house.hotel.GetRoomUpgrades("B")->usedItemsSequence = {};
    CHECK(SortRoomsBySupply(house.hotel, house.balance).insufficient == std::vector<std::string>{"A"});
  }
}
