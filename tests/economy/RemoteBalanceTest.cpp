#include "app/GameTypes.h"
#include "economy/balance/RemoteBalanceFiller.h"

#include <doctest/doctest.h>

#include "economy/balance/AuthoredBalance.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

using namespace game;

namespace {

HotelsData ReadHotels() {
  RegisterGameTypes();
  HotelsData data;
  engine::App::Get().assets.Read("HotelsData", data);
  return data;
}

struct Balance {
  engine::App app;
  engine::LogCapture log;
  HotelsData hotelsData = ReadHotels();
  std::vector<RemoteData> hotels = MakeAuthoredBalance(hotelsData);
  game::IngameOfferData offers;
  TessomGameConfig config;

  void Fill() { FillBalance(hotels, offers, config, hotelsData); }
  RemoteData& Hotel(HotelId id) { return *std::ranges::find(hotels, id, &RemoteData::id); }
  const game::Cost& CostOf(HotelId hotel, int prestige, const char* id, int step = 0) {
    return Hotel(hotel).FindPrices(prestige, id)->costs.at(step);
  }
};

const char* const kPrestigeTable = "Prestige\u0421oefficient";

}  // namespace

TEST_CASE("the built-in documents say what the designers wrote, and one table stops at its first row") {
  Balance balance;
  const auto costs = [&balance] {
    std::string text;
    for (const RemoteData& hotel : balance.hotels) {
      for (const auto& prices : hotel.pricesByPrestige) text += engine::ToJson(prices.prices);
    }
    return text;
  };
  const std::string authored = costs();
  balance.Fill();
  CHECK(costs() == authored);
  CHECK(balance.log.Count("roblem") == 1);
  CHECK(balance.log.Count("Problem filling room settings: a row has no cell 5") == 1);
  CHECK(balance.log.CountErrors() == 0);

  RemoteData& first = balance.Hotel(HotelId::Hotel_1);
  CHECK(first.GetRoomIncomeData(3, true).rentPrice.value == 60);
  CHECK(first.prestigeScalers == std::vector{2.5f, 4.5f});
  CHECK(first.hotelStarsInfoByPrestige[0].reachReward[1].prices[0].value == 1600);
  const game::Cost& zone = balance.CostOf(HotelId::Hotel_2, 0, "Zone_4");
  CHECK(zone.prices == std::vector{game::Price{game::Currency::Dollar2, 2900}});
  CHECK(zone.transferItems.size() == 2);
}

TEST_CASE("remote tables overwrite what they find") {
  Balance balance;
  balance.offers.ingameOfferInfoByHotel = {{.id = HotelId::Hotel_1}};
  balance.config.pricesBalance = R"({"Hotel_1": [[
      {"id": "zone_1.room_02", "prices": ["500"]}, {"id": "zone_3", "prices": ["7;Gem;2;TOWEL;4;unicorn;1", "9"]},
      {"id": "nowhere", "prices": ["1"]}]]})";
  balance.config.customBalance = fmt::format(
      R"({{"Unknown": [["x"]], "MoneyInStack": [["Hotel_1", "5"]], "{}": [["Hotel_1", "2", "3.5"]],
          "RoomSettings": [["Hotel_1", "2", "99", "9", "Room"], ["Hotel_1", "2", "199", "19", "RoomRW"]],
          "LevelRewardSettings": [["Hotel_1", "50", "1", "1", "1", "1", "1", "1", "1"]],
          "VipTipsValue": [["Hotel_1", "77"]]}})",
      kPrestigeTable);
  balance.Fill();
  CHECK(balance.log.Count("roblem") == 0);

  const auto price = [&balance](int step) {
    return balance.CostOf(HotelId::Hotel_1, 0, "Zone_1.Room_02", step).prices[0].value;
  };
  CHECK(price(0) == 0);  // a shorter remote row is filled up at its front
  CHECK(price(1) == 0);
  CHECK(price(2) == 500);
  const game::Cost& zone = balance.CostOf(HotelId::Hotel_1, 0, "Zone_3");
  CHECK(zone.prices == std::vector<game::Price>{{game::Currency::Dollar, 7}, {game::Currency::Gem, 2}});
  CHECK(zone.transferItems == std::vector<game::TransferableItemSet>{{game::TransferableItemType::Towel, 4}});

  const RemoteData& hotel = balance.Hotel(HotelId::Hotel_1);
  CHECK(hotel.moneyCountInStack == 5);
  CHECK(hotel.prestigeScalers == std::vector{3.5f, 4.5f});
  CHECK(hotel.GetRoomIncomeData(2, false).rentPrice.value == 99);
  CHECK(hotel.GetRoomIncomeData(2, true).tips.value == 19);
  CHECK(hotel.hotelStarsInfoByPrestige.size() == 7);
  CHECK(balance.offers.ingameOfferInfoByHotel[0].vipTips.value == 77);
}

TEST_CASE("a broken document leaves one line in the log and the designers' values") {
  struct Case {
    std::string TessomGameConfig::*document;
    std::string text;
    const char* line;
  };
  const Case cases[] = {
      {&TessomGameConfig::pricesBalance, "{\"Hotel_1\": [[", "Exception, problem filling prices: "},
      {&TessomGameConfig::pricesBalance, R"({"Hotel_99": []})", "Exception, problem filling prices: "},
      {&TessomGameConfig::pricesBalance, R"({"Hotel_1": [[{"id": "zone_1.room_02", "prices": ["a lot"]}]]})",
       "Exception, problem filling prices: "},
      {&TessomGameConfig::pricesBalance, R"({"Hotel_1": [[], [], [], [{"id": "zone_3", "prices": ["1"]}]]})",
       "Exception, problem filling prices: "},
      {&TessomGameConfig::customBalance, "no JSON", "Exception, problem filling custom balance: "},
      {&TessomGameConfig::customBalance, R"({"MoneyInStack": [["Hotel_1", "many"]]})",
       "Problem filling soft in stack settings: "},
      {&TessomGameConfig::customBalance, R"({"SpecialRequestsSettings": [["Hotel_1", "1", "1", "1"]]})",
       "Problem filling guest wish settings: "},
      {&TessomGameConfig::customBalance, R"({"ToiletSettings": [["Hotel_99", "1", "1"]]})",
       "Problem filling toilet settings: "},
      {&TessomGameConfig::resourcesRequirments, "[", "Exception while extracting resources requirments"},
      {&TessomGameConfig::resourcesRequirments, R"({"Hotel_1": {"zone_2.room_01": [{"pr": 0, "amByLvl": [[]]}]}})",
       "Exception while extracting resources requirments"},
  };
  for (const Case& broken : cases) {
    CAPTURE(broken.text);
    Balance balance;
    balance.config.pricesBalance = balance.config.customBalance = balance.config.resourcesRequirments = "";
    balance.config.*broken.document = broken.text;
    balance.Fill();
    CHECK(balance.log.Count(broken.line) == 1);
    CHECK(balance.log.Lines().size() == 2);  // and how long it took

    const RemoteData& hotel = balance.Hotel(HotelId::Hotel_1);
    CHECK(balance.CostOf(HotelId::Hotel_1, 0, "Zone_1.Room_02").prices[0].value == 30);
    CHECK(hotel.moneyCountInStack == 8);
    CHECK(hotel.wishTips.value == 500);
    CHECK(hotel.toiletUseReward == 15);
    CHECK(hotel.resourcesConditions.size() == 3);
  }
}

TEST_CASE("a table that fails in the middle keeps its first rows, and the next table follows") {
  Balance balance;
  balance.config.customBalance = fmt::format(
      R"({{"{}": [["Hotel_1", "2", "3"], ["Hotel_1", "9", "4"], ["Hotel_2", "2", "5"]], "MoneyInStack": [["Hotel_2", "1"]]}})",
      kPrestigeTable);
  balance.Fill();
  CHECK(balance.Hotel(HotelId::Hotel_1).prestigeScalers[0] == 3);
  CHECK(balance.Hotel(HotelId::Hotel_2).prestigeScalers[0] == 2.5f);
  CHECK(balance.Hotel(HotelId::Hotel_2).moneyCountInStack == 1);
  CHECK(balance.log.Count("Problem filling prestige coefficients settings: ") == 1);
}
