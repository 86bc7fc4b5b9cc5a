/*
 * Checks how the designers' balance and the documents from a server are combined into one
 * configuration. A `Sent` hands its documents to the publisher and loads the configuration, and
 * the cases then read the result through the services and a few helpers. Refused rows are also
 * looked up in the log that it captures. The services are reached globally, so a `Sent` has to
 * stay alive while its results are read.
 */
#include <doctest/doctest.h>

#include <array>
#include <nlohmann/json.hpp>

#include "app/GameTypes.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/GamePrices.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/RemoteData.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "kit/Kit.h"

using namespace game;
using enum HotelId;

namespace {

/// The configuration of a game to which a server sent these documents.
struct Sent {
  engine::App app;
  engine::LogCapture log;
  kit::Kit kit;

  // The server's documents are texts inside one outer document, so objects and lists are turned
  // into text first. A string or a number stays as it was written, which lets a case send an empty
  // or broken text. The publisher needs the document before LoadConfiguration() is called.
  explicit Sent(const std::string& documents = "{}") {
    RegisterGameTypes();
    engine::Json texts = engine::Json::parse(documents);
    for (engine::Json& document : texts) {
      if (document.is_structured()) document = document.dump();
    }
    kit.publisher.SetRemoteDocument(texts.dump());
    LoadConfiguration();
  }
  // The body of a destructor runs before the members are destroyed, so the services are cleared
  // while `app`, `log` and `kit` still exist.
  ~Sent() { ClearServices(); }
};

RemoteData& Balance(HotelId hotel = Hotel_1) { return *The<HotelBalances>().Find(hotel); }
// `step` counts from 0, and at() throws beyond the last one. The id must have prices for that
// prestige.
const Cost& CostOf(const char* id, int step = 0, int prestige = 0, HotelId hotel = Hotel_1) {
  return Balance(hotel).FindPrices(prestige, id)->costs.at(step);
}
float Tips(HotelId hotel) { return The<IngameOfferData>().FindHotel(hotel)->vipTips.value; }

const std::string kPrestigeTable = "Prestige\u0421oefficient";

}  // namespace

TEST_CASE("without a server every hotel has the designers' balance") {
  const Sent nothing;
  // Messages contain "Problem" or "problem", so the search leaves out the first letter.
  CHECK(nothing.log.Count("roblem") == 0);
  CHECK(nothing.log.CountErrors() == 0);
  CHECK(The<HotelBalances>().all.size() == 11);
  for (const RemoteData& hotel : The<HotelBalances>().all) {
    CAPTURE(engine::ToName(hotel.id));
    CHECK(Tips(hotel.id) > 0);
    CHECK(The<HotelsData>().GetPassiveIncomeUpgradeInfos(hotel.id, true).size() == 10);
    CHECK(hotel.hotelStarsInfoByPrestige.back().reachReward[2].prices[0].value > 0);
  }
  const Cost& zone = CostOf("Zone_4", 0, 0, Hotel_2);
  CHECK(zone.prices == std::vector{Price{Currency::Dollar2, 2900}});
  CHECK(zone.transferItems.size() == 2);
  CHECK(Balance(Hotel_2).resourcesConditions.size() == 3);
}

TEST_CASE("rows from a server replace those of the designers' balance, and the others stay") {
  // Names that nothing knows, here the id "nowhere", the table "Unknown" and the item "unicorn",
  // are passed over without a logged problem. Ids are matched whatever their case, and a number
  // may come with spaces and a plus sign, as " +5 " shows.
  const Sent sent(R"({
    "pricesBalance": {"Hotel_1": [[
        {"id": "zone_1.room_02", "prices": ["500"]}, {"id": "zone_3", "prices": ["7;Gem;2;TOWEL;4;unicorn;1", "9"]},
        {"id": "nowhere", "prices": ["1"]}]]},
    "customBalance": {"Unknown": [["x"]], "MoneyInStack": [["Hotel_1", " +5 "]], ")" +
                  kPrestigeTable + R"(": [["Hotel_1", "2", "3.5"]],
        "RoomSettings": [["Hotel_1", "2", "99", "9", "Room"], ["Hotel_1", "2", "199", "19", "RoomRW"]],
        "PassiveIncomeUpgradeSettings": [["Hotel_1", "70", "upgrade_2", "0.7"]], "VipTipsValue": [["Hotel_1", "77"]],
        "SpecialRequestsSettings": [["Hotel_1", "500", "3", "1", "0"]],
        "InstantOffersSettings": [["30", "60", "1.5"]], "InstantOffersSсaler": [["hotel_2", "3", "2", "4"]]},
    "dynamicInstantOffersEnabled": 1,
    "resourcesRequirments": {"Hotel_1": {"zone_2.room_01": [{"pr": 0, "amByLvl": [[2, 9, 0]]}]}},
    "hardPricesBalance": {"lvl_up_price": 8}, "initialCurrenciesAmount": {"Gem": 70}
  })");
  CHECK(sent.log.Count("roblem") == 0);
  CHECK(CostOf("Zone_1.Room_02", 0).prices[0].value == 0);  // a shorter row is padded with zeros at its front
  // The room has three steps, so the single price of 500 becomes 0, 0, 500.
  CHECK(CostOf("Zone_1.Room_02", 2).prices[0].value == 500);
  const HotelBalance designed = ReadHotelBalance(Hotel_1);
  const auto third = std::ranges::find(designed.objects, "Zone_1.Room_03", &HotelBalance::Object::id);
  CHECK(CostOf("Zone_1.Room_03").prices[0].value == third->price[0][0]);
  // The text "7;Gem;2;TOWEL;4;unicorn;1" starts with an amount in the hotel's own currency,
  // followed by pairs of name and amount. Currencies end up in `prices` and items in
  // `transferItems`.
  CHECK(CostOf("Zone_3").prices == std::vector<Price>{{Currency::Dollar, 7}, {Currency::Gem, 2}});
  CHECK(CostOf("Zone_3").transferItems == std::vector<TransferableItemSet>{{TransferableItemType::Towel, 4}});

  const RemoteData& hotel = Balance();
  CHECK(hotel.moneyCountInStack == 5);
  CHECK(hotel.nextWishCountdown == 0);
  // The row for prestige 2 goes to the first place: 2.5 becomes 3.5, while the 4.5 after it stays.
  CHECK(hotel.prestigeScalers == std::vector{3.5f, 4.5f});
  // Two rows share level 2, and their last column tells them apart: "Room" is read with false,
  // "RoomRW" with true.
  CHECK(hotel.GetRoomIncomeData(2, false).rentPrice.value == 99);
  CHECK(hotel.GetRoomIncomeData(2, true).tips.value == 19);
  CHECK(hotel.FindResources(0, "Zone_2.Room_01", 0)->infos[0].amount == 9);
  CHECK(!hotel.FindResources(0, "Zone_2.Room_02", 0));  // the supply needs of a hotel are replaced as a whole
  CHECK(Balance(Hotel_2).resourcesConditions.size() == 3);
  CHECK(The<HotelsData>().GetPassiveIncomeUpgradeInfos(Hotel_1, true)[1].cost == Price{Currency::Token, 70});
  CHECK(Tips(Hotel_1) == 77);
  CHECK(Tips(Hotel_2) == 100);
  const auto& offers = The<IngameOfferData>();
  // The row of InstantOffersSettings names no hotel, so it has to reach a hotel like Hotel_9, for
  // which nothing else was sent.
  CHECK(offers.FindHotel(Hotel_9)->moneyRwOfferCooldown == 30);
  CHECK(offers.GetHotelScaler(Hotel_2, 1, 2) == 4);
  CHECK(offers.GetHotelScaler(Hotel_2, 2, 20) == 1.5f);  // the factor for all hotels: no row names one
  CHECK(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::lvl_up_price) == 8);
  CHECK(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::upgrade_room_price) == 3);
  // The list of starting money is replaced as a whole, unlike the hard prices, where entries that
  // weren't sent stay.
  CHECK(The<GamePrices>().initializAmountOfMoney == std::vector{Price{Currency::Gem, 70}});
}

TEST_CASE("an empty text changes nothing, an empty list clears starting money and exchange rates, but no prices") {
  // The doubled braces are those of the JSON text, since fmt takes single ones as places for
  // arguments. {0} fills four documents and {1} only the exchange rates, which are a list.
  const auto send = [](const char* object, const char* list) {
    return fmt::format(R"({{"pricesBalance": {0}, "hardPricesBalance": {0}, "resourcesRequirments": {0},
                            "initialCurrenciesAmount": {0}, "exchangeRates": {1}}})",
                       object, list);
  };
  for (const bool isText : {true, false}) {
    CAPTURE(isText);
    // The quoted empty string arrives as a text without content, while `Sent` turns the empty
    // object and list into the texts "{}" and "[]".
    const Sent sent(isText ? send(R"("")", R"("")") : send("{}", "[]"));
    CHECK(sent.log.Count("xception") == 0);
    CHECK(CostOf("Zone_1.Room_02").prices[0].value == 30);
    CHECK(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::lvl_up_price) == 3);
    CHECK(Balance().FindResources(0, "Zone_2.Room_01", 0));
    CHECK(The<GamePrices>().initializAmountOfMoney.size() == (isText ? 12 : 0));
    const CurrencyData& currencies = The<CurrencyData>();
    CHECK((currencies.GetCurrencyExchangeRate(Currency::Token, Currency::Gem) != nullptr) == isText);
    CHECK((currencies.GetTransferItemExchangeRate(TransferableItemType::Towel, Currency::Gem) != nullptr) == isText);
  }
}

TEST_CASE("a row that would break the game is refused, and those around it still count") {
  struct Case {
    std::string documents;
    std::string line;
  };
  // Adds a good price for zone_3 behind the bad row, to show that reading goes on after it.
  const auto prices = [](const std::string& row) {
    return Case{R"({"pricesBalance": {"Hotel_1": [[)" + row + R"(, {"id": "zone_3", "prices": ["7"]}]]}})",
                "Exception, problem filling prices: "};
  };
  // Does the same with a second table: MoneyInStack must still become 5 when the row in `name` is
  // refused.
  const auto table = [](const std::string& name, const std::string& row, const std::string& line) {
    return Case{R"({"customBalance": {")" + name + "\": [" + row + R"(], "MoneyInStack": [["Hotel_1", "5"]]}})", line};
  };
  // Among the faults are text instead of a number, negative amounts, unknown hotels, levels out of
  // range, missing columns and lists that break off. A price written out as "0" is refused too,
  // although the zeros that pad a shorter row are accepted.
  const Case cases[] = {
      prices(R"({"id": "zone_1.room_02", "prices": ["a lot"]})"),
      prices(R"({"id": "zone_1.room_02", "prices": ["0", "140", "280"]})"),
      prices(R"({"id": "zone_1.room_02", "prices": ["30", "-140", "280"]})"),
      prices(R"({"id": "zone_1.room_02", "prices": []})"),
      prices(R"({"id": "zone_1.room_02"})"),
      {R"({"pricesBalance": {"Hotel_99": []}})", "Exception, problem filling prices: "},
      {R"({"pricesBalance": {"Hotel_1": [[], [], [], [{"id": "zone_3", "prices": ["1"]}]]}})",
       "Exception, problem filling prices: "},
      {R"({"pricesBalance": "{\"Hotel_1\": [["})", "Exception, problem filling prices: "},
      {R"({"customBalance": "no JSON"})", "Exception, problem filling custom balance: "},
      table("RoomSettings", R"(["Hotel_1", "1", "10", "2"])", "Problem filling room settings: "),
      table("RoomSettings", R"(["Hotel_1", "1", "-10", "2", "Room"])", "Problem filling room settings: "),
      table("RoomSettings", R"(["Hotel_1", "4", "10", "2", "Room"])", "Problem filling room settings: "),
      table("ToiletSettings", R"(["Hotel_1", "1", "1.5"])", "Problem filling toilet settings: "),
      table("ToiletSettings", R"(["Hotel_1", "1", "nan"])", "Problem filling toilet settings: "),
      table("ToiletSettings", R"(["Hotel_99", "1", "1"])", "Problem filling toilet settings: "),
      table("ParkingSettings", R"(["Hotel_1", "1", "0"])", "Problem filling parking settings: "),
      table("SpecialRequestsSettings", R"(["Hotel_1", "1", "1", "1", "-1"])", "Problem filling guest wish settings: "),
      table(kPrestigeTable, R"(["Hotel_1", "4", "9"])", "Problem filling prestige coefficients settings: "),
      table("LevelRewardSettings", R"(["Hotel_1", "50", "1", "1", "1", "1", "1", "1", "1"])",
            "Problem filling level reward settings: "),
      table("PrestigeUpgradeSettings", R"(["Hotel_1", "", "400", "30", "0"])",
            "Problem filling prestige upgrade settings: "),
      {R"({"resourcesRequirments": {"Hotel_1": {"zone_2.room_01": [{"pr": 0, "amByLvl": [[]]}]}}})",
       "Exception while extracting resources requirments"},
      {R"({"hardPricesBalance": {"lvl_up_price": 0}})", "Exception filling hard prices balance"},
      {R"({"exchangeRates": [{"currencyFrom": "Gem", "currencyTo": "Token", "priceForOne": "0"}]})",
       "Exception filling currency balance"},
  };
  for (const Case& broken : cases) {
    CAPTURE(broken.documents);
    const Sent sent(broken.documents);
    CHECK(sent.log.Count(broken.line) == 1);

    const RemoteData& hotel = Balance();
    // These are the designers' prices. One bad price has to refuse the whole row, so none of the
    // three steps may differ.
    for (int step = 0; step < 3; ++step) {
      CHECK(CostOf("Zone_1.Room_02", step).prices[0].value == std::array{30, 140, 280}[step]);
    }
    CHECK(hotel.GetRoomIncomeData(1, false).rentPrice.value == 10);
    CHECK(hotel.wishTips.value == 500);
    CHECK(hotel.toiletUseReward == 15);
    CHECK(hotel.customerWantToiletPossibility == 0.3f);
    CHECK(hotel.parkingCarArrivalCooldown == 15);
    CHECK(hotel.prestigeScalers == std::vector{2.5f, 4.5f});
    CHECK(hotel.prestigeUpgradeReward[1].value == 60);
    CHECK(hotel.hotelStarsInfoByPrestige.size() == 7);
    CHECK(hotel.FindResources(0, "Zone_2.Room_01", 0)->infos.size() == 1);
    CHECK(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::lvl_up_price) == 3);
    // With the designers' rates 10 tokens cost 3 gems, and a refused rate of "0" must leave that
    // alone.
    CHECK(The<CurrencyData>().GetCurrencyExchangePrice({Currency::Token, 10}, Currency::Gem).value == 3);
    // The expected value depends on whether the case came with the good second table: 5 if it did,
    // otherwise the designers' 8.
    const bool hasOtherTable = broken.documents.find("MoneyInStack") != std::string::npos;
    CHECK(hotel.moneyCountInStack == (hasOtherTable ? 5 : 8));
    // The quotation marks belong to the search, so a 7 inside a longer number wouldn't count.
    const bool hasOtherPrice = broken.documents.find("\"7\"") != std::string::npos;
    CHECK(CostOf("Zone_3").prices[0].value == (hasOtherPrice ? 7 : 820));
  }
}

TEST_CASE("a server can change the contents of a product, but not to anything that can't be handed over") {
  const Sent sent(R"({
    "inappRewards": {"quenvale_shard": {"4": 25, "1": 5}, "quenvale_mhard": {"4": -60}, "quenvale_lhard": {"17": 9},
      "quenvale_nothing": {"4": 1}},
    "battlePassBalance": {"trackRewards": [
      {"hotelId": "Hotel_1", "track": "Pro", "noAds": 1, "skinReward": "None"},
      {"hotelId": "Hotel_2", "track": "Elite", "noAds": 0, "skinReward": "PlayerSkinNinja"},
      {"hotelId": "Hotel_2", "track": "Pro", "noAds": 1, "skinReward": "PlayerSkinNobody"}]}
  })");
  // Meant for products that exist, since the result of Find() is used directly. The unknown
  // product therefore shows only in the count of refusals below.
  const auto contents = [](const char* product) { return The<Purchases>().Find(product)->rewards; };
  CHECK(contents("quenvale_shard") == Rewards{{"Gem", 25}, {"Token", 5}});
  CHECK(contents("quenvale_mhard") == Rewards{{"Gem", 60}});
  CHECK(contents("quenvale_lhard") == Rewards{{"Gem", 95}});
  // A skin of "None" and a zero for noAds add nothing, so each of these passes holds a single
  // reward.
  CHECK(contents("quenvale_pass_pro_hotel_1") == Rewards{{"NoAds", 1}});
  CHECK(contents("quenvale_pass_elite_hotel_2") == Rewards{{"PlayerSkinNinja", 1}});
  CHECK(contents("quenvale_pass_pro_hotel_2") == Rewards{{"PlayerSkinYellowFemale", 1}});
  // Four entries are refused: the amount of -60, the reward number 17, the product that doesn't
  // exist and the skin PlayerSkinNobody. What they would have changed keeps its designed contents.
  CHECK(sent.log.Count("Exception filling remote") == 4);
}
