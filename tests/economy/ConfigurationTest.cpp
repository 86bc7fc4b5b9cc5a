/*
 * Checks the balance the game runs on: the order and limits of hotels, room prices, supply
 * stations, opening conditions and exchange rates that come out when built-in content meets a
 * remote document. Some cases load the whole configuration and read it back through the services,
 * others fill one data object from a TessomGameConfig whose fields hold JSON text. A remote value
 * that can't be read is reported in the log and the object keeps a usable value, so these cases
 * check both the data and the messages that TestRun has captured.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "hotel/Conditions.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"

using namespace game;
using enum HotelId;
using game::Currency::Dollar, game::Currency::Dollar3, game::Currency::Gem, game::Currency::Ticket,
    game::Currency::Token;

TEST_CASE("the game's own content and built-in remote values make a playable balance") {
  tests::TestRun run;
  LoadConfiguration();
  tests::StartSavedGame();
  The<Wallet>().GrantInitialMoney();
  // The expected numbers are the built-in balance itself, so a deliberate change of the starting
  // money, the first room's price or the station list has to be made here as well.
  CHECK(The<Wallet>().GetValue(Dollar) == 50);
  CHECK(The<Wallet>().GetValue(Gem) == 5);
  const auto room = GetRoomUnlockData("Zone_1.Room_02");
  REQUIRE(room);
  CHECK(room->costs.size() == 3);
  // An entry of costs belongs to one level, and index 0 is the first one to be bought.
  CHECK(room->costs[0].prices == std::vector<game::Price>{{Dollar, 30}});
  CHECK(GetUpgradeRoomData(1, false).rentPrice.value == 10);
  CHECK(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::lvl_up_price) == 3);
  CHECK(The<BuilderConfig>().stations.size() == 42);
  for (const RemoteData& balance : The<HotelBalances>().all) {
    CAPTURE(engine::ToName(balance.id));
    // Three price lists fit the prestige levels 0 to 2. There is one scaler fewer, as earnings are
    // multiplied from prestige 1 on.
    CHECK(balance.pricesByPrestige.size() == 3);
    CHECK(balance.prestigeScalers.size() == 2);
    CHECK(!balance.hotelStarsInfoByPrestige.empty());
  }
  // A refused value is logged and not thrown, so without this check a broken table in the content
  // could pass unnoticed behind its fallback.
  CHECK(run.log.CountErrors() == 0);
}

TEST_CASE("hotels have the right order, currencies, limits and names") {
  tests::TestRun run;
  HotelsData data;
  run.app.assets.Read("HotelsData", data);
  // The number 5 belongs to the seasonal hotel, which stands outside the chain. Hotel_4 therefore
  // leads to Hotel_6, and the seasonal hotel leads to none.
  CHECK(data.GetSubsequentHotel(Hotel_4) == Hotel_6);
  CHECK(data.GetSubsequentHotel(Hotel_11) == None);
  CHECK(data.GetSubsequentHotel(Hotel_Halloween) == None);
  CHECK(data.GetCurrencyByHotel(Hotel_3) == Dollar3);
  // A prestige outside the list doesn't fail: -1 gives the same 5000 as prestige 0, and 7 gives
  // the limit at the upper end.
  CHECK(data.GetHotelLimitByPrestige(-1) == 5000);
  CHECK(data.GetHotelLimitByPrestige(7) == 30000);
  CHECK(!data.GetElevatorConditionByHotel(Hotel_Halloween)->IsTrue());
  // Lower case is accepted here, and a bare number is taken as the ID. The name Hotel_5 gives
  // None, because the hotel with that number goes by another name.
  CHECK(HotelIdFromString("hotel_halloween") == Hotel_Halloween);
  CHECK(HotelIdFromString("7") == Hotel_7);
  CHECK(HotelIdFromString("Hotel_5") == None);
}

TEST_CASE("opening conditions are read from short texts, and broken texts are refused") {
  // After the first dot, a single character is the level of the hotel. Anything longer is an
  // object's ID, one separator and a level of one digit: "lobby.reception_3" gives
  // "lobby.reception" and 3, while "12" gives an empty ID and 2, its "1" being taken as the
  // separator. The hotel's name must match in case here, unlike in HotelIdFromString, so
  // "hotel_1.2" has no hotel. An id in the table means that an object condition is expected.
  const struct {
    const char* text;
    HotelId hotel;
    std::optional<std::string> id;
    int level;
  } cases[] = {
      {"Hotel_3.5", Hotel_3, std::nullopt, 5},
      {"Hotel_2.lobby.reception_3", Hotel_2, "lobby.reception", 3},
      {"Hotel_1.12", Hotel_1, "", 2},
      {"hotel_1.2", None, std::nullopt, 2},
  };
  for (const auto& test : cases) {
    CAPTURE(test.text);
    const auto info = HotelsData::DeserializeOpenCondition(test.text);
    CHECK(info->hotel == test.hotel);
    if (test.id) {
      const auto object = std::dynamic_pointer_cast<game::UpgradeLevelReachedConditionInfo>(info);
      REQUIRE(object);
      CHECK(object->id == test.id);
      CHECK(object->level == test.level);
    } else {
      CHECK(std::dynamic_pointer_cast<game::HotelLevelReachedConditionInfo>(info)->level == test.level);
    }
  }
  // No text, no dot, no digit and nothing after the dot all throw, so whoever reads conditions
  // from remote text has to catch.
  for (const char* broken : {"", "Hotel_1", "Hotel_1.x", "Hotel_1."}) {
    CHECK_THROWS(HotelsData::DeserializeOpenCondition(broken));
  }
}

TEST_CASE("a broken remote value leaves the old one in place, and the values after it are still read") {
  tests::TestRun run;
  HotelsData data;
  // Both features start with a null condition, which lets the checks tell an entry that was filled
  // from one that was left alone.
  data.featuresConditions = {{FeatureType::PiggyBank, nullptr}, {FeatureType::VipCustomer, nullptr}};
  TessomGameConfig config;
  config.hotelAccumulationLimits = "[1,";
  // The entries are read one by one: PiggyBank gets its condition although an unknown feature and
  // a text that is no condition follow it.
  config.featuresOpenConditions = R"({"PiggyBank":"Hotel_1.3","Unknown":"Hotel_1.3","VipCustomer":"nothing"})";
  data.FillRemote(config);
  CHECK(data.hotelAccumulationLimits.size() == 3);
  CHECK(data.GetUnlockConditionByFeature(FeatureType::PiggyBank));
  CHECK(!data.GetUnlockConditionByFeature(FeatureType::VipCustomer));
  CHECK(data.GetProductMarker("quenvale_lhard") == MarkerType::shop_popular);
  CHECK(run.log.Count("Exception filling hotels accumulation limit") == 1);
  CHECK(run.log.Count("Exception deserializing piggy unlock condition") == 1);

  game::CurrencyData currencies;
  currencies.hardCompensationBorders = {1, 2};
  // The single rate put in here shows that the rates are replaced, one entry becoming four,
  // although the borders in the same call are refused and stay 1 and 2.
  currencies.exchangeRates = {{{Token, 1}, {Gem, 9}}};
  config.compensationBorders = "7";
  currencies.FillRemoteBalance(config);
  CHECK(currencies.hardCompensationBorders.x == 1);
  CHECK(currencies.hardCompensationBorders.y == 2);
  CHECK(currencies.exchangeRates.size() == 4);
  CHECK(run.log.Count("Exception filling currency balance") == 1);

  GamePrices prices;
  config.hardPricesBalance = "[";
  prices.FillRemote(config);
  CHECK(prices.initializAmountOfMoney.size() == 12);
  CHECK(run.log.Count("Exception filling hard prices balance") == 1);
}

TEST_CASE("supply stations unlock each other in turn, also when the remote table is missing or broken") {
  tests::TestRun run;
  LoadConfiguration();
  game::BuilderConfig& stations = The<BuilderConfig>();
  TessomGameConfig config;
  // No text, an empty list, a list cut off in the middle and an object in place of a list are each
  // refused with one log line. An empty list has to count as unreadable, too, or the game would be
  // left without stations.
  for (const char* document : {"", "[]", R"([{"Id":"1_Power)", "{}"}) {
    config.BuilderConfig = document;
    stations.LoadRemoteConfig(config);
  }
  CHECK(run.log.Count("The supply stations can't be read") == 4);
  // Dereferences both the station found and its optional condition, so it may be asked about
  // existing stations and levels with a condition only.
  const auto conditionOf = [&](const char* station, int level) {
    const auto& condition = *stations.FindStation(station)->upgrades[level].unlockCondition;
    return condition.itemId + " " + std::to_string(condition.itemLevel);
  };
  // The stations of a group rise in rounds. The first level of station 1 waits for nothing, its
  // third (index 2) waits until station 3 has level 2, and the second level of station 3 waits for
  // station 2 at level 2.
  CHECK(conditionOf("1_PowerStation_1", 0) == " 0");
  CHECK(conditionOf("1_PowerStation_1", 2) == "1_PowerStation_3 2");
  CHECK(conditionOf("7_WaterStation_3", 1) == "7_WaterStation_2 2");
}

TEST_CASE("the remote document decides which stations there are, but those that the game knows keep their places") {
  tests::TestRun run;
  game::BuilderConfig stations;
  // The known station has a position and a first condition that the document below leaves out, so
  // they can come from nowhere but here.
  stations.stations = {{.id = "known", .upgrades = {{.unlockCondition = {{"other", 2}}}}, .position = {1, 2, 3}},
                       {.id = "gone"}};
  TessomGameConfig config;
  // One cost is written as text and one as a number, and the text "400" has to be read as 400.
  config.BuilderConfig = R"([{"Id":"new","HotelId":"Hotel_2","Type":1,"Position":{"x":4,"y":5,"z":6}},
                             {"Id":"known","Type":2,"Upgrades":[{"Cost":"400"},{"Cost":500}]}])";
  stations.LoadRemoteConfig(config);
  REQUIRE(stations.stations.size() == 2);
  CHECK(stations.stations[0].position == engine::vec3(4, 5, 6));
  const game::SupplyStationConfig& known = stations.stations[1];
  CHECK(known.position == engine::vec3(1, 2, 3));
  CHECK(known.upgrades[0].cost == 400);
  CHECK(known.upgrades[0].unlockCondition->itemLevel == 2);
  // The old station had one upgrade, so the second one has no condition to take over.
  CHECK(!known.upgrades[1].unlockCondition);
  CHECK(run.log.Count("Can't find station with remoteID = gone") == 1);
}

TEST_CASE("tokens and goods have a price in gems, and prices are sorted by currency") {
  tests::TestRun run;
  game::CurrencyData data;
  data.FillRemoteBalance({});
  // Ten tokens cost 3 gems, yet a single one costs a whole gem and not a fraction. Goods do keep
  // their fraction: 7 towels at 0.2 make 1.4.
  CHECK(data.GetCurrencyExchangePrice({Token, 10}, Gem).value == 3);
  CHECK(data.GetCurrencyExchangePrice({Token, 1}, Gem).value == 1);
  CHECK(data.GetTransferItemExchangePrice({game::TransferableItemType::Towel, 7}, Gem).value == doctest::Approx(1.4));
  // A pair of currencies without a rate throws, so a missing rate can't pass for a price of zero.
  CHECK_THROWS(data.GetCurrencyExchangePrice({Ticket, 1}, Gem));

  // Token is missing from the sorting list, and such a currency goes behind those that are in it.
  data.currenciesSorting = {Gem, Dollar};
  std::vector<game::Price> prices = {{Token, 1}, {Dollar, 2}, {Gem, 3}};
  data.SortCurrencyItems(prices);
  CHECK(prices == std::vector<game::Price>{{Gem, 3}, {Dollar, 2}, {Token, 1}});
}
