/*
 * Checks what the game tells its publisher about play, money, purchases and offers. Player listens
 * from the setup of the game and collects each report in told; a test then acts through upgrades,
 * the wallet, the cashier or a raw event and compares the lines that News makes of the collected
 * reports. News empties the collection, so the tests also call it to discard what came before the
 * action they are about. The last text of a report is the description of the player, which News
 * leaves out and Described reads.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/GameEventSystem.h"
#include "economy/DayEvents.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/store/Cashier.h"
#include "engine/ui/Button.h"
#include "hotel/DeveloperOptions.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"
#include "tests/support/StartedGame.h"
#include "ui/Popup.h"
#include "ui/UIController.h"

using namespace game;
using engine::Json;

namespace {

using List = std::vector<std::string>;

/// A player in the real first hotel. All reports are recorded from the start.
struct Player : tests::StartedGame {
  explicit Player(const std::filesystem::path& save = {}, const std::string& remote = "{}")
      : StartedGame(save, remote, [this](StartedGame&) {
          furnished = {HotelId::Hotel_1};
          // Added during the setup, before the wait for play below, so that the reports of the
          // start are recorded too.
          kit.publisher.OnReport.Add([this](const kit::Report& report, const std::string&) { told.push_back(report); });
        }) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
  }

  std::vector<kit::Report> told;

  /// The reports with these names since the last call, without the description of the player: "soft_income dollar
  /// 16,100 reception".
  List News(const List& names) {
    List news;
    // Reports with other names are dropped as well, so names that belong to one action have to be
    // asked for in one call. An empty list simply clears the record.
    for (const kit::Report& report : std::exchange(told, {})) {
      if (std::ranges::find(names, report.name) == names.end()) continue;
      std::string text = report.name + " " + report.tag + " ";
      for (std::size_t i = 0; i < report.numbers.size(); ++i) {
        text += (i ? "," : "") + std::to_string(report.numbers[i]);
      }
      // Stops before the last text, the description. Adding 1 on the left keeps this right for a
      // report without texts, where size() - 1 would wrap around. An empty tag leaves two spaces,
      // as in "purchase  ".
      for (std::size_t i = 0; i + 1 < report.texts.size(); ++i) text += " " + report.texts[i];
      news.push_back(text);
    }
    return news;
  }
  /// The description of the player that reports carry now.
  Json Described() {
    // Sends a report of its own, as the description is made for a report. It stays in told, where
    // News passes over it unless "test" is asked for.
    kit.publisher.Track("test");
    return Json::parse(told.back().texts.back());
  }
  // The id must belong to an upgrader of the present hotel, since the result of the search is used
  // unchecked.
  void Buy(const char* id) { FindUpgrader(*Session().Hotel, id)->Upgrade(true, false); }
  // The place is the key under which the income is summed up in the reports.
  void Earn(float amount, const char* place) { The<Wallet>().Accrue({Currency::Dollar, amount}, {.place = place}); }
};

constexpr const char* kRoom = "Zone_1.Room_02";

}  // namespace

TEST_CASE("the first start is reported once, and each line is complete") {
  const tests::TemporaryFolder save;
  { Player player(save.path); }
  const std::string file = save.Read("reports.jsonl");
  // Shared by both descriptions below. The quotes keep their backslashes because the description
  // is JSON stored as text inside a line of JSON.
  const std::string money = R"(\"currencies\":{\"Dollar\":0,\"Token\":0,\"Gem\":0,\"Dollar2\":0,\"Dollar3\":0,)"
                            R"(\"Dollar4\":0,\"Dollar5\":0,\"Dollar6\":0,\"Dollar7\":0,\"Dollar8\":0,\"Dollar9\":0,)"
                            R"(\"Dollar10\":0,\"Dollar11\":0},)";
  // Ends with the closing brackets and the line break, so a match proves that the line was written
  // to its end.
  const std::string rest =
      R"(\"double_reward\":0,\"cascade\":null,\"hunt\":{\"active\":\"0\",\"number\":0,\"place\":0}}"]})"
      "\n";
  CHECK(file.find(R"({"time":"2026-01-05T12:00:00.2833333","name":"level_started","numbers":[1,0,0],"texts":["",)"
                  R"("{\"star_level\":1,\"stars\":0,\"stars_total\":30,\"transport\":\"None\",)"
                  R"(\"hotelName\":\"Hotel_1_1\",\"upgrade_n\":0,\"connection_type\":\"wifi\",)"
                  R"(\"current_skin\":\"PlayerSkinDefault\",\"skin_count\":2,\"soft_offers\":null,)" +
                  money + R"(\"character\":{\"level\":1,\"speed\":0.0,\"income\":0.0,\"perks\":0},)" + rest) !=
        std::string::npos);
  // This description differs from the one above: stars and their total are one text, "0_30", and
  // the character is reduced to its level.
  CHECK(
      file.find(R"({"time":"2026-01-05T12:00:00.2833333","name":"hotel_started","numbers":[1,0],"texts":["Hotel_1_1",)"
                R"("{\"star_level\":1,\"stars\":\"0_30\",\"transport\":\"None\",\"hotelName\":\"Hotel_1_1\",)"
                R"(\"current_skin\":\"PlayerSkinDefault\",\"skin_count\":2,)" +
                money + R"(\"character_level\":1,)" + rest) != std::string::npos);
  // The brace directly after the name shows that a report without numbers and texts leaves those
  // fields out.
  CHECK(file.find("\"name\":\"application_loaded\"}\n") != std::string::npos);

  // The same folder again, so the save must remember that these reports were already sent.
  Player again(save.path);
  const List known = again.News({"level_started", "hotel_started", "level_started_custom"});
  CHECK_MESSAGE(known.empty(), known.size());
}

TEST_CASE("the reports describe the player as he is at that moment") {
  Player player;
  player.Earn(1000, "test");
  The<ReactiveData>().PremiumIncomeActive.SetValue(true);
  Json described = player.Described();
  // 1000 were earned, so the player had 50 before.
  CHECK(described["currencies"]["Dollar"] == 1050);
  CHECK(described["double_reward"] == 1);
  REQUIRE(player.Travel(HotelId::Hotel_2));
  CHECK(player.Described()["hotelName"] == "Hotel_2_1");
  // The last part of the hotel's name is its prestige, which goes from 1 to 2 here. The
  // description follows at once, without another journey.
  The<GameData>().UpHotelPrestige(HotelId::Hotel_2);
  CHECK(player.Described()["hotelName"] == "Hotel_2_2");
}

TEST_CASE("an upgrade is reported as a level from the moment it is offered, and only time in play counts") {
  Player player;
  const List names = {"level_started_custom", "level_completed_custom", "level_completed", "level_started"};
  // Also clears the reports of the start, so that the list below holds just what the purchase
  // causes.
  CHECK(player.News(names).size() > 3);
  // These 600 steps are the time in play that the completed level reports as 9.
  player.Step(10 * 60);
  player.Buy(kRoom);
  // The order matters: the bought upgrade is completed first, then level 1 ends, then level 2
  // starts.
  CHECK(
      player.News(names) ==
      List{
          "level_completed_custom Zone_1.Room_02 9,0 "
          R"({"action":"unlock","type":"Room","choice":"","levelCounterType":"main","payment":"None","supply":"full"})",
          "level_completed  1,0,0 ", "level_started  2,0,0 "});
  REQUIRE(player.Travel(HotelId::Hotel_2));
  // Drops what the second hotel reports about its own offers, which would otherwise be mixed up
  // with the return.
  player.News(names);
  REQUIRE(player.Travel(HotelId::Hotel_1));
  player.Step(60);
  CHECK(player.News({"level_started_custom"}).empty());  // everything on offer here was reported before
}

TEST_CASE("the money of a hotel is summed up by its places until something is bought") {
  Player player;
  player.Buy(kRoom);
  // The purchase above closes the sums so far and this clears their reports, so the amounts below
  // start from zero.
  player.News({});
  const auto before = static_cast<int>(The<Wallet>().GetValue(Currency::Dollar));
  // The sum is rounded, not its parts: 10.6 + 5.6 = 16.2 is reported as 16, where rounding each
  // payment would give 11 + 6 = 17.
  player.Earn(10.6f, "reception");
  player.Earn(5.6f, "reception");
  {
    GameSession& hotel = player.Session();
    hotel.Deinitialize();  // as while it closes: guests still pay
    player.Earn(3, "tips");
    // Puts the session back, since the rest of the test needs the hotel again.
    ServiceLocator<GameSession>::Register(hotel);
  }
  The<Wallet>().TryWithdraw({Currency::Dollar, 7}, {.place = "toilet_upgrade_1"});
  The<Wallet>().Accrue({Currency::Gem, 4}, {.place = "test"});
  The<Wallet>().TryWithdraw({Currency::Gem, 3}, {.place = "test"});
  const List names = {"soft_income", "soft_outcome", "hard_income", "hard_outcome"};
  // Gems are reported at once and one by one, each with the balance before the change: 5 before
  // the 4 arrive, 9 before the 3 leave. Dollars are still held back.
  CHECK(player.News(names) == List{"hard_income  4,5 test", "hard_outcome  3,9 test"});
  player.Buy("Zone_1.Room_03");
  // The second number is the balance at which each sum begins, as if the sums had been booked one
  // after another: first before, then 16 more, then another 3. The withdrawal comes last and
  // starts from before + 19.
  CHECK(player.News(names) == List{fmt::format("soft_income dollar 16,{} reception", before),
                                   fmt::format("soft_income dollar 3,{} tips", before + 16),
                                   fmt::format("soft_outcome dollar 7,{} toilet_upgrade_1", before + 19)});
  player.Buy("Zone_1.Cleaner");
  // The sums were emptied with their report, so a further purchase has nothing to tell.
  CHECK(player.News(names).empty());
}

TEST_CASE("each shortage of water or electricity is reported once") {
  Player player({}, R"({"IsBuilderOn": 1})");
  const List
      names = {"level_custom_supply_needed"},
      shortage = {
          R"(level_custom_supply_needed Zone_2.Room_01 0,0 {"action":"unlock","type":"room","supply":{"electricity":1}})"};
  const auto build = [](int level) {
    // Set before the event, so that whoever handles the event finds the new level.
    The<HotelData>().GetSupplyStationInfo("1_PowerStation_1").level = level;
    The<GameEventSystem>().Emit(
        BuilderSupplyUpdateEvent{HotelId::Hotel_1, "1_PowerStation_1", SupplyStationState::None});
  };
  CHECK(player.News(names).empty());
  The<GameEventSystem>().Emit(ItemUpgradeUnlockedEvent{*FindUpgrader(*player.Session().Hotel, "Zone_2.Room_01")});
  CHECK(player.News(names) == shortage);
  // The room still lacks electricity, but this shortage has been told.
  build(0);
  CHECK(player.News(names).empty());
  // Level 1 ends the shortage. That gives no report, but makes the next loss of power a new
  // shortage, which is reported again below.
  build(1);
  CHECK(player.News(names).empty());
  build(0);
  CHECK(player.News(names) == shortage);
}

TEST_CASE("a purchase is reported with the popup that led to it, as long as that is open") {
  Player player;
  player.kit.store.asker = {};
  // Waits for the sale to be settled, so that its reports are there when News is called.
  const auto buy = [&] {
    const auto sale = The<Cashier>().Buy("quenvale_shard");
    CHECK(player.Until([&] { return sale.IsSet(); }));
  };
  const List names = {"shop", "iap_completed", "purchase"};
  buy();
  // No popup has led to this purchase, so there is neither a shop report nor one with a source.
  CHECK(player.News(names) == List{"purchase  "});
  The<GameEventSystem>().Emit(InappPopupOpenEvent{.popupType = PopupType::InAppPopup,
                                                  .openSource = InappPopupOpenEvent::OpenSource::Hard_upgrade_bubble});
  buy();
  const List news = player.News(names);
  REQUIRE(news.size() == 3);
  CHECK(news[0] == "shop  1 hard_upgrade_bubble");
  // Counted instead of compared by position: shop must be first, while the order of the other two
  // is left open.
  CHECK(std::ranges::count(news,
                           R"(iap_completed  1 {"product_id":"quenvale_shard","source":"hard_upgrade_bubble"})") == 1);
  // Tells of the closing without a real popup. The source must be forgotten, and the next purchase
  // is reported like the first.
  The<UIController>().PopupManager().OnPopupStateChanged.Raise(PopupType::InAppPopup, false);
  buy();
  CHECK(player.News(names).size() == 1);
}

TEST_CASE("the shop reports the discounted offer that it sells, and what becomes of it") {
  Player player;
  auto& popups = The<UIController>().PopupManager();
  const auto isOpen = [&popups] { return !popups.ActivePopups().empty(); };
  FindDeveloperOption("LaunchVIP10").Press(0);
  REQUIRE(player.Until(isOpen));
  // Launching the offer opens a popup of its own. It is closed and its reports are cleared, so
  // that the shop's are seen alone.
  popups.CloseAll();
  player.Step(60);
  const List names = {"offer_shown",         "offer_closed",     "offer_purchase_attempt", "offer_purchase_success",
                      "offer_purchase_fail", "offer_unavailable"};
  player.News(names);
  Ask(VisitShop{});
  REQUIRE(player.Until(isOpen));
  CHECK(player.News(names) == List{"offer_shown quenvale_vip10 2,480,100 special_offer_vip_10"});
  const auto buy = [&] {
    // Takes the front popup, so the shop must still be open at each call.
    popups.ActivePopups().front()->GetNode().Find("Premium/Price/Price")->Need<engine::Button>().onClick.Raise();
    player.Step(30);
    return player.News(names);
  };
  player.kit.store.asker = {};
  // A single failure: the first attempt is declined and the second succeeds. The offer stays on
  // sale after the failure and becomes unavailable after the success.
  player.kit.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  CHECK(buy() == List{"offer_purchase_attempt quenvale_vip10 2,480,100 special_offer_vip_10",
                      "offer_purchase_fail quenvale_vip10 2,480,100 special_offer_vip_10"});
  CHECK(buy() == List{"offer_purchase_attempt quenvale_vip10 2,480,100 special_offer_vip_10",
                      "offer_purchase_success quenvale_vip10 2,480,100 special_offer_vip_10",
                      "offer_unavailable quenvale_vip10 2,0 special_offer_vip_10"});
}

TEST_CASE("ended days and event quests are reported, should a hotel have them") {
  Player player;
  // The events are sent directly, so no hotel with days or quests is needed. The total of 1234.6
  // is rounded to 1235, and the 7 becomes the report's number.
  The<GameEventSystem>().Emit(
      OnDayEndedEvent{{{UpgradeEventType::Toilet, 2}, {UpgradeEventType::Room, 1}}, {Currency::Dollar, 1234.6f}, 7});
  The<GameEventSystem>().Emit(EventQuestClaimedEvent{3});
  CHECK(player.News({"day_results"}) == List{R"(day_results  7 {"toilet":2,"room":1,"total":1235})"});
  // Read from the publisher, because the News call above has already emptied told.
  CHECK(player.kit.publisher.RecentReports().back().name == "event_quest_completed");
}

TEST_CASE("a station is known by its whole name") {
  Player player({}, R"({"IsBuilderOn": 1})");
  auto& stations = The<BuilderConfig>().stations;
  stations.push_back(*The<BuilderConfig>().FindStation("1_WaterStation_1"));
  // The new id ends with the whole id of the other station, so a search for a part of the name
  // would confuse the two.
  stations.back().id = "11_WaterStation_1";
  const auto tell = [](const char* station, SupplyStationState state) {
    The<GameEventSystem>().Emit(BuilderSupplyUpdateEvent{HotelId::Hotel_1, station, state});
  };
  const List names = {"supply_upgrade_started", "supply_upgrade_completed", "supply_upgrade_claimed"};
  using enum SupplyStationState;
  tell("11_WaterStation_1", InProgress);
  tell("11_WaterStation_1", InProgress);  // an advert has made it shorter
  CHECK(player.News(names).size() == 1);
  // The build in progress belongs to the other station. This one has none to complete, so nothing
  // may be reported.
  tell("1_WaterStation_1", BuildingComplete);
  CHECK(player.News(names).empty());
  tell("1_WaterStation_1", InProgress);
  CHECK(
      player.News(names) ==
      List{R"(supply_upgrade_started 1_WaterStation_1 0,0 {"action":"unlock","building":"water_suply","supply":30})"});
  // The level rises and the state goes straight to None, without BuildingComplete in between.
  The<GameData>().FindHotel(HotelId::Hotel_1)->LevelUpSupplyStation("1_WaterStation_1");
  tell("1_WaterStation_1", None);
  const List ended = player.News(names);
  REQUIRE(ended.size() == 2);  // the build was skipped, so both reports come together
  CHECK(ended[0].starts_with("supply_upgrade_completed 1_WaterStation_1 0,0"));
  CHECK(ended[1].starts_with("supply_upgrade_claimed 1_WaterStation_1 0,0"));
}
