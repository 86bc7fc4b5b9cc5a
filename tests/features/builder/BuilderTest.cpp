/*
 * Covers the builder world, where supply stations are bought, built over time and opened, along
 * with the ways into it and back to a hotel. Rules about levels and building times are checked on
 * a bare `HotelData`, with the time passed in; the rest is played in a running game. There `World`
 * emits a visit, turns places in the world into pointer events and presses buttons in popups. Its
 * helpers step the game after they act, because a request or a touch shows its effect only as the
 * game runs on.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "economy/Wallet.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SupplyStations.h"
#include "engine/input/Pointer.h"
#include "engine/prefs/Preferences.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "features/builder/BuilderWorld.h"
#include "features/builder/StationPopup.h"
#include "features/builder/Stations.h"
#include "hotel/Hotel.h"
#include "hotel/HotelContent.h"
#include "hotel/Moments.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/tutorial/TutorialUIHelper.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/StartedGame.h"
#include "ui/Input2DListener.h"
#include "ui/LocalizedText.h"
#include "ui/UIController.h"

using namespace game;
using engine::TimeSpan;

namespace {

const std::string kPower = "1_PowerStation_1", kWater = "1_WaterStation_1";

// A document passed to the constructor replaces the default one, so it has to switch the builder
// on itself.
struct World : tests::StartedGame {
  explicit World(const std::string& remoteDocument = R"({"IsBuilderOn": 1})") : StartedGame({}, remoteDocument) {
    REQUIRE(Until([&] { return IsPlaying(); }));
  }

  // Gives the game's own data and not a copy, so a case can change levels and rooms through it.
  HotelData& First() const { return *The<GameData>().FindHotel(HotelId::Hotel_1); }
  // A copy of the state at this moment: ask again after the build has moved on.
  SupplyStationInfo Saved(const std::string& id) const { return FindStation(First(), id); }
  // Searched for at each call and null outside a visit, so the pointer shouldn't be kept past
  // `Close`.
  builder::BuilderWorld* Builder() const { return app.scenes.FindAnywhere<builder::BuilderWorld>(); }
  ScreenType Screen() const {
    const auto screen = The<UIController>().ScreenManager().ActiveScreen();
    return screen ? screen->ScreenType() : ScreenType::None;
  }
  void Visit(BuilderVisit visit = {}) {
    The<GameEventSystem>().Emit(visit);
    // Finding the scene says nothing about its HUD, so both are awaited before any touch is made.
    REQUIRE(Until([&] { return Builder() && Screen() == ScreenType::BuilderHud; }));
    Step(90);
  }
  PopupBase* Popup() const {
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    return open.empty() ? nullptr : open.front().Get();
  }
  // Waits until a popup of the given type is the first one, so the press can't land in another
  // that is still open. The 40 steps give it time to settle, and the 2 after the click let the
  // answer begin.
  void Press(const char* button, PopupType type = PopupType::UpgradeStationPopup) {
    REQUIRE(Until([&] { return Popup() && Popup()->PopupType() == type; }));
    Step(40);
    Popup()->GetNode().Find(button)->Need<engine::Button>().onClick.Raise();
    Step(2);
  }
  // Takes the place as a fraction of the window: in one of 1000 by 2000 pixels, {0.5, 0.2} becomes
  // {500, 400}.
  void Finger(engine::Pointer::Event::Kind kind, engine::vec2 place) {
    app.pointer.Push({kind, place * engine::vec2(app.renderer.Width(), app.renderer.Height())});
    Step(2);
  }
  // Searches the first hotel alone, so it suits the stations of Hotel_1.
  void Tap(const std::string& station) { Tap(Builder()->Hotels().front()->Find(station)->GetNode()); }
  void Tap(const engine::Node& node) {
    // Worked out once for both events, so the finger lifts where it went down even if the camera
    // moves in between.
    const engine::vec2 place = Builder()->Camera().mapCamera->WorldToViewport(node.Position());
    Finger(engine::Pointer::Event::Kind::Down, place);
    Finger(engine::Pointer::Event::Kind::Up, place);
  }
};

}  // namespace

TEST_CASE("whether a station may be built depends on prestige, hotel level and the other stations") {
  World world;
  // A hotel of its own, apart from the running game, so that nothing but the lines below changes
  // it.
  HotelData hotel;
  hotel.id = HotelId::Hotel_1;
  const auto next = [&](const char* id) { return FindNextLevel(*The<BuilderConfig>().FindStation(id), hotel); };
  CHECK(next("1_PowerStation_1") == NextLevel::Open);
  // `None` and `WaitsForHotel` differ in what is lacking: here the first station isn't built yet,
  // while further down the level of the hotel is all that is missing.
  CHECK(next("1_PowerStation_2") == NextLevel::None);
  hotel.LevelUpSupplyStation("1_PowerStation_1");
  CHECK(next("1_PowerStation_1") == NextLevel::None);
  CHECK(next("1_PowerStation_2") == NextLevel::WaitsForHotel);
  hotel.upgradeLevel = 2;  // the third, as players count
  CHECK(next("1_PowerStation_2") == NextLevel::Open);
  // Even a raised third station doesn't open the first one again; that takes a prestige.
  hotel.LevelUpSupplyStation("1_PowerStation_3");
  CHECK(next("1_PowerStation_1") == NextLevel::None);
  hotel.prestigeLevel = 1;
  CHECK(next("1_PowerStation_1") == NextLevel::Open);
  // Goes from level 1 to level 3, where this prestige has nothing more to give.
  for (int i = 0; i < 2; ++i) hotel.LevelUpSupplyStation("1_PowerStation_1");
  CHECK(next("1_PowerStation_1") == NextLevel::None);
}

TEST_CASE("a build that ends while nobody plays is finished once, whatever became of the clock") {
  World world;
  HotelData hotel;
  hotel.id = HotelId::Hotel_1;
  // Each time is passed in as an argument, so the real clock plays no part in the result.
  const engine::Date start = engine::Date::From(2026, 3, 1, 12);
  StartBuild(hotel, *The<BuilderConfig>().FindStation(kWater), start);  // a minute
  CHECK(FinishBuilds(hotel, start + TimeSpan::FromSeconds(59)).empty());
  CHECK(FinishBuilds(hotel, start - TimeSpan::FromSeconds(30)).empty());  // the clock was only corrected
  CHECK(BuildTimeLeft(FindStation(hotel, kWater), start + TimeSpan::FromSeconds(15)) == TimeSpan::FromSeconds(45));
  // A tenth of a day is 2 hours and 24 minutes, far more than the minute needed. With -2 the clock
  // has gone back too far for a mere correction, unlike the 30 seconds above, and the build counts
  // as finished instead of waiting for two days.
  for (const double days : {-2.0, 0.1, 1.0}) {
    HotelData copy = hotel;
    // The stations are held by shared pointers, so a plain copy of the hotel would share them, and
    // the first round would finish the build for the others too.
    copy.supplyStations = {std::make_shared<SupplyStationInfo>(*hotel.supplyStations.front())};
    const engine::Date back = start + TimeSpan::FromDays(days);
    CHECK(FinishBuilds(copy, back) == std::vector{kWater});
    // A finished build isn't reported a second time, not even when the clock goes back by a day.
    CHECK(FinishBuilds(copy, back - TimeSpan::FromDays(1)).empty());
    CHECK(FindStation(copy, kWater).supplyStationState == SupplyStationState::BuildingComplete);
    CHECK(FindStation(copy, kWater).level == 0);  // until it is opened
  }
}

TEST_CASE("stations are paid, built in their time, and opened with a tap") {
  World world(R"({"IsBuilderOn": 1, "BuilderSkipRwButtonTime": 40})");
  The<Wallet>().SetValue(Currency::Dollar, 1000);
  The<Wallet>().SetValue(Currency::Gem, 10);
  SUBCASE("in their time") {
    world.Visit();
    world.Tap(kWater);
    world.Press("Card/Content/Offer/Build");
    // The water station costs 500, half of what the wallet was given.
    CHECK(The<Wallet>().GetValue(Currency::Dollar) == 500);
    CHECK(world.Saved(kWater).supplyStationState == SupplyStationState::InProgress);
    const auto& advert = world.Popup()->GetNode().Find("Card/Content/Building/Skips/Advert")->Need<RewardedButton>();
    CHECK(advert.label->Text().text.starts_with("-1"));  // not "-0": the nearest whole minute
    world.Skip(TimeSpan::FromMinutes(2));
    // The popup closes by itself once the time is up.
    CHECK(world.Until([&] { return !world.Popup(); }));
    world.Step(40);
    // The time alone gives no level; the station still has to be opened with a tap.
    CHECK(world.Saved(kWater).level == 0);
    Ask(builder::StationOffer{kWater}, Opening::InsteadOf);  // comes back from the shop, and has nothing to offer
    REQUIRE(world.Until([&] { return world.Popup() != nullptr; }));
    CHECK(world.Until([&] { return !world.Popup(); }));
    world.Step(40);
    world.Tap(kWater);
    world.Tap(kWater);  // the second of a quick pair
    world.Step(40);
    // If the second tap had been taken as a new one on the opened station, a popup would be here.
    CHECK(!world.Popup());
  }
  SUBCASE("sooner for gems, straight from a room that lacks water") {
    // Naming what is lacking brings up the popup of the station without a tap.
    world.Visit({.lacking = {SupplyType::Water}});
    const auto screen = The<UIController>().ScreenManager().ActiveScreen();
    CHECK(screen->GetNode().Find("TopPanel")->Need<engine::Group>().alpha == 0);  // the popup has balances of its own
    world.Press("Card/Content/Offer/Build");
    world.Press("Card/Content/Building/Skips/Gems");
    CHECK(The<Wallet>().GetValue(Currency::Gem) == 9);
    // Hardly any of the sixty seconds had passed, so nearly all of them were skipped.
    CHECK(world.Saved(kWater).skippedTimeHard > 50);
  }
  SUBCASE("sooner for an advert") {
    world.Visit();
    world.Tap(kWater);
    world.Press("Card/Content/Offer/Build");
    // Leaves 45 seconds of the minute, so the build can't have ended by itself before the advert
    // is pressed.
    world.Skip(TimeSpan::FromSeconds(15));
    world.Press("Card/Content/Building/Skips/Advert");
    CHECK(world.Until([&] { return !world.Popup(); }));
  }
  // Holds for all three subcases. After gems or an advert the station is open without a tap on it.
  CHECK(world.Saved(kWater).level == 1);
  CHECK(The<BuilderConfig>().GetCurrentSupplyValue(world.First(), SupplyType::Water) == 30);
  world.Builder()->Close();
  CHECK(world.Until([&] { return world.IsPlaying() && !world.Builder() && world.Screen() == ScreenType::Hud; }));
  // The camera of the hotel has to be on again after the visit.
  CHECK(world.Session().Hotel->worldCamera->GetNode().IsActive());
}

TEST_CASE("a build is saved together with the money that it took") {
  const World world;
  The<Wallet>().SetValue(Currency::Dollar, 1000);
  // A save right before the build: the second one must be written all the same, since the station
  // has to be in its text.
  REQUIRE(world.Hotels().SaveNow());
  CHECK(builder::Station(*The<BuilderConfig>().FindStation(kWater)).Begin());
  REQUIRE(world.Hotels().SaveNow());
  CHECK(world.app.preferences.GetText("savedGame").find(kWater) != std::string::npos);
}

TEST_CASE("a station that is still locked takes no money") {
  const World world;
  // Far more than any price in these cases, so a lack of money can't be the reason for the
  // refusal.
  The<Wallet>().SetValue(Currency::Dollar, 100000);
  CHECK(!builder::Station(*The<BuilderConfig>().FindStation("1_PowerStation_2")).Begin());
  CHECK(The<Wallet>().GetValue(Currency::Dollar) == 100000);
}

TEST_CASE("a new level of the hotel tells which stations have waited for it") {
  World world;
  world.First().upgradeLevel = 3;
  for (const char* built : {"1_PowerStation_1", "1_PowerStation_2", "1_WaterStation_1"}) {
    world.First().LevelUpSupplyStation(built);
  }
  // Hands over just the stars that the level asks for, which raises the hotel and brings up the
  // popup.
  world.Session().CollectStars(The<GameData>().GetTargetStarsCount(HotelId::Hotel_1, false), {}, "room", 0);
  REQUIRE(world.Until([&] { return world.Popup() && world.Popup()->PopupType() == PopupType::StarsPopup; }));
  int stations = 0;
  for (const auto& slot : world.Popup()->GetNode().Find("Card/Content/News/Slots")->Children()) {
    // Adds 1 for each slot whose mark is switched on.
    stations += slot->Find("New")->IsActiveSelf();
  }
  CHECK(stations == 1);  // the third power station; the third water station needs the second
}

TEST_CASE("a swipe leads to the neighbour, and never past the last one") {
  using Kind = engine::Pointer::Event::Kind;
  World world;
  The<GameData>().UnlockHotel(HotelId::Hotel_2);
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_2, 1);
  world.Visit();
  // `way` is a share of the window's width, and a negative one moves the finger to the left,
  // towards the next hotel. The start at 0.8 or 0.2 keeps the path inside the window: with -0.4
  // the finger goes from 0.8 to 0.4 in five moves of 0.08. Returns where the camera has come to
  // rest.
  const auto swipe = [&](float way) {
    engine::vec2 place(way < 0 ? 0.8f : 0.2f, 0.2f);
    world.Finger(Kind::Down, place);
    for (int i = 0; i < 5; ++i) world.Finger(Kind::Move, place += engine::vec2(way / 5, 0));
    world.Finger(Kind::Up, place);
    world.Step(90);
    return world.Builder()->Camera().GetNode().Position().x;
  };
  const float home = world.Builder()->Camera().GetNode().Position().x;
  // There is no hotel before the first, so the camera returns to where it was.
  CHECK(swipe(0.5f) == doctest::Approx(home));
  // Neighbouring hotels stand 22 units apart.
  CHECK(swipe(-0.4f) == doctest::Approx(home + 22));
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_2);
  CHECK(swipe(-0.4f) == doctest::Approx(home + 44));  // the next hotel, which is still in clouds
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_2);
  // A locked hotel may be looked at, but nothing beyond it.
  CHECK(swipe(-0.4f) == doctest::Approx(home + 44));
}

TEST_CASE("each tap on an arrow leads one hotel further, however quick") {
  World world;
  for (const HotelId hotel : {HotelId::Hotel_2, HotelId::Hotel_3, HotelId::Hotel_4}) The<GameData>().UnlockHotel(hotel);
  world.Visit();
  // A tap made while touches are blocked would be lost, and the count of hotels would be wrong.
  REQUIRE(world.Until([] { return !The<UIController>().InputManager().AreTouchesBlocked(); }));
  const auto tap = [&](const char* arrow) {
    // Named in full because the `Tap` of `World` hides it. That one goes through the map camera,
    // whereas an arrow belongs to the UI.
    world.StartedGame::Tap(*The<UIController>().ScreenManager().ActiveScreen()->GetNode().Find(arrow));
    // Just 4 steps, against the 60 to 90 that other cases give the camera to come to rest.
    world.Step(4);
  };
  // Three taps are just enough to come back from Hotel_4, the furthest of the four.
  for (int i = 0; i < 3; ++i) tap("Previous");
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_1);
  for (int i = 0; i < 2; ++i) tap("Next");
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_3);
  for (int i = 0; i < 2; ++i) tap("Next");  // one tap too many: it hits the world where the arrow was
  world.Step(60);
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_4);
}

TEST_CASE("a hotel is seen with its stations in each shape that the window takes") {
  World world;
  world.Visit();
  const auto& camera = *world.Builder()->Camera().mapCamera;
  const engine::vec3 place = camera.GetNode().LocalPosition();
  // Both are copied before the first resize, since the renderer would report the new size
  // afterwards.
  const int width = world.app.renderer.Width(), height = world.app.renderer.Height();
  // The second round brings back the first width, so the check after the loop tells whether the
  // camera returns to exactly the same place.
  for (const int narrower : {width / 2, width}) {
    world.app.renderer.Resize(narrower, height);
    world.Step(2);
    for (const char* station : {kPower.c_str(), kWater.c_str()}) {
      const engine::vec3 seen =
          camera.WorldToViewport(world.Builder()->Hotels().front()->Find(station)->GetNode().Position());
      // Keeps the station between 0.05 and 0.95 of the width, clear of both edges.
      CHECK(std::abs(seen.x - 0.5f) < 0.45f);
    }
  }
  CHECK(camera.GetNode().LocalPosition() == place);
}

TEST_CASE("touches during a camera flight never send the camera to a wrong place") {
  using Kind = engine::Pointer::Event::Kind;
  World world;
  for (const HotelId hotel : {HotelId::Hotel_2, HotelId::Hotel_3, HotelId::Hotel_4}) The<GameData>().UnlockHotel(hotel);
  world.Visit();
  REQUIRE(world.Until([] { return !The<UIController>().InputManager().AreTouchesBlocked(); }));
  const auto rest = [&] {
    world.Step(90);
    return world.Builder()->CurrentChosenHotel();
  };
  // The visit may have turned to the newest hotel, so each subcase is given the same start.
  world.Builder()->LookAt(HotelId::Hotel_1);
  REQUIRE(rest() == HotelId::Hotel_1);
  SUBCASE("a tap beside the hotels") {
    // The tap falls at three different moments of a flight. Three choices lead from Hotel_1 to
    // Hotel_4, so a single diverted flight would show in the result.
    for (const int after : {2, 6, 12}) {
      world.Builder()->Choose(1);
      world.Step(after);
      world.TapScreen({0.5f, 0.8f});
      rest();
    }
    CHECK(rest() == HotelId::Hotel_4);
  }
  SUBCASE("quick swipes") {
    // Each swipe goes from 0.7 to 0.38 and leaves 4 steps before the next. Three of them must
    // still count as three hotels.
    for (int swipe = 0; swipe < 3; ++swipe) {
      engine::vec2 place(0.7f, 0.2f);
      world.Finger(Kind::Down, place);
      for (int i = 0; i < 4; ++i) world.Finger(Kind::Move, place -= engine::vec2(0.08f, 0));
      world.Finger(Kind::Up, place);
      world.Step(4);
    }
    CHECK(rest() == HotelId::Hotel_4);
  }
  SUBCASE("the flight is stopped, and held at a hotel") {
    world.Builder()->Choose(1);
    world.Step(4);
    const engine::Node& camera = world.Builder()->Camera().GetNode();
    const float wanted = world.Builder()->Hotels()[1]->GetNode().Position().x;
    engine::vec2 place(0.8f, 0.2f);
    // The finger stops the flight, and the drag then brings the camera by hand to within half a
    // unit of the second hotel.
    world.Finger(Kind::Down, place);
    while (camera.Position().x < wanted - 0.5f) world.Finger(Kind::Move, place -= engine::vec2(0.01f, 0));
    // The finger rests before it lifts, so that the release isn't the end of a quick swipe.
    world.Step(30);
    world.Finger(Kind::Up, place);
    // Neither the interrupted choice nor the long drag may carry the camera on to the third hotel.
    CHECK(rest() == HotelId::Hotel_2);
  }
  SUBCASE("a tap on a hotel that is passing") {
    world.Builder()->Choose(1);
    world.Step(2);
    // The camera has begun to leave the first hotel, and the tap calls it back.
    world.Tap(world.Builder()->Hotels().front()->GetNode());
    world.Builder()->Choose(1);  // with the other thumb, at nearly the same time
    REQUIRE(world.Until([&] { return world.Popup() != nullptr; }));
    // The tapped hotel wins over the choices made before and after the tap.
    CHECK(rest() == HotelId::Hotel_1);
  }
}

TEST_CASE("the elevator leads to the next hotel as soon as it is open, and the builder world leads back") {
  World world;
  The<GameData>().UnlockHotel(HotelId::Hotel_2);
  The<GameEventSystem>().Emit(ElevatorEntered{});
  REQUIRE(world.Until([&] { return world.IsPlaying() && world.Session().hotel == HotelId::Hotel_2; }));
  world.Step(60);
  world.Visit();
  // The builder world opens at the hotel that the player has come from.
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_2);
  world.Builder()->Choose(-1);
  world.Step(60);
  const auto& first = world.Builder()->Hotels().front()->GetNode();
  const engine::vec2 place = world.Builder()->Camera().mapCamera->WorldToViewport(first.Position());
  world.Finger(engine::Pointer::Event::Kind::Down, place);
  world.Finger(engine::Pointer::Event::Kind::Up, place);
  REQUIRE(world.Until([&] { return world.Popup() && world.Popup()->PopupType() == PopupType::HotelStatsPopup; }));
  world.Step(40);
  world.Popup()->GetNode().Find("Card/Content/Buttons/Travel")->Need<engine::Button>().onClick.Raise();
  CHECK(world.Until([&] { return world.IsPlaying() && world.Session().hotel == HotelId::Hotel_1; }));
}

TEST_CASE("a lesson on the HUD is hidden in the builder world, and shown again afterwards") {
  World world;
  TutorialStage stage(*world.Session().Hotel);
  // Takes its roots from the HUD that is handed in, not from one captured earlier, so the lesson
  // can be laid out again when the HUD is back.
  stage.ShowOnHud([](HudScreen& hud) -> TutorialUIInfo {
    return {.roots = {hud.GetNode()}, .useFade = true, .blockTouches = true};
  });
  const auto isShown = [] { return The<UIController>().GetNode().GetBelow<TutorialUIHelper>() != nullptr; };
  CHECK(world.Until(isShown));
  world.Visit();
  CHECK(!isShown());
  world.Builder()->Close();
  CHECK(world.Until(isShown));
  stage.ClearScreen();
  world.Step(2);
  CHECK(!isShown());
}

TEST_CASE("the seasonal hotel stands in the builder world for as long as it is open") {
  World world(R"({"IsBuilderOn": 1, "isHalloweenEnabled": "1", "halloweenActiveTime": "2"})");
  world.Visit();
  // Hotel_1 and the seasonal one, which stands last.
  REQUIRE(world.Builder()->Hotels().size() == 2);
  world.Step(150);
  REQUIRE(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_Halloween);  // shown once, unasked
  world.Tap(world.Builder()->Hotels().back()->GetNode());
  world.Press("Card/Content/Go", PopupType::HalloweenPopup);
  REQUIRE(world.Until([&] { return world.IsPlaying() && world.Session().hotel == HotelId::Hotel_Halloween; }));
  // The document gives the time in hours; the tolerance covers what the journey has used up.
  CHECK(The<SpecialHotelsService>().GetActiveHotelTimeLeft().TotalHours() == doctest::Approx(2).epsilon(0.05));
  // Gives the player a newer hotel to be sent to once the seasonal one has ended.
  The<GameData>().UnlockHotel(HotelId::Hotel_2);
  // One hour more than the hotel is open.
  world.Skip(TimeSpan::FromHours(3));
  world.Step(120);
  world.Visit();
  world.Press("Card/Content/Go", PopupType::HalloweenPopup);  // it has ended: back to the newest
  REQUIRE(world.Until([&] { return world.IsPlaying() && world.Session().hotel == HotelId::Hotel_2; }));
  std::vector<std::string> ways;
  for (const kit::Report& report : world.kit.publisher.RecentReports()) {
    // The first text tells how the popup came up: "hand" after a tap, "force" when it came by
    // itself.
    if (report.name == "event_hotel_go") ways.push_back(report.texts[0]);
  }
  CHECK(ways == std::vector<std::string>{"hand", "force"});  // the end was announced unasked
  world.Visit();
  // The count is the same as at the start, but Hotel_2 has come and the seasonal hotel has gone.
  CHECK(world.Builder()->Hotels().size() == 2);
}

TEST_CASE("the time of the seasonal hotel begins only when the player can go there") {
  // Lets the test decide whether the package of a hotel is there: `isHere` answers the question
  // and also settles whether a download succeeds.
  struct Content : HotelContent {
    bool isHere = false;
    bool IsPackageDownloaded(const std::string&) const override { return isHere; }
    engine::Task<bool> Download(std::string) override { co_return isHere; }
  };
  World world(R"({"IsBuilderOn": 1, "isHalloweenEnabled": "1"})");
  const auto content = std::make_shared<Content>();
  // Put in place once the game is running, so its start isn't affected. The test keeps its own
  // pointer, to change the answer later.
  ServiceLocator<HotelContent>::Replace(content);
  world.Visit();
  world.Step(150);
  for (const bool isHere : {false, true}) {
    content->isHere = isHere;
    world.Tap(world.Builder()->Hotels().back()->GetNode());
    world.Press("Card/Content/Go", PopupType::HalloweenPopup);
    world.Step(60);
    // In the first round the download fails, and the time of the hotel must not begin to run.
    CHECK(SpecialHotelsService::WasHotelStarted(HotelId::Hotel_Halloween) == isHere);
  }
  CHECK(world.Until([&] { return world.IsPlaying() && world.Session().hotel == HotelId::Hotel_Halloween; }));
}

TEST_CASE("the camera doesn't turn to the seasonal hotel when the player came for electricity or has been there") {
  World world(R"({"IsBuilderOn": 1, "isHalloweenEnabled": "1"})");
  BuilderVisit visit;
  SUBCASE("he came for electricity") { visit.lacking = {SupplyType::Electricity}; }
  SUBCASE("he has been there") { The<SpecialHotelsService>().StartHotel(HotelId::Hotel_Halloween); }
  // Emitted directly and followed by a long wait, so that an unwanted turn of the camera would
  // have time to happen.
  The<GameEventSystem>().Emit(visit);
  world.Step(300);
  CHECK(world.Builder()->CurrentChosenHotel() == HotelId::Hotel_1);
}

TEST_CASE("a new hotel is shown once, after the station that the player came for") {
  World world;
  for (const HotelId hotel : {HotelId::Hotel_2, HotelId::Hotel_3}) The<GameData>().UnlockHotel(hotel);
  // Makes a whole visit and tells which hotel the camera ended at, read before the world is
  // closed.
  const auto visit = [&](BuilderVisit wish) {
    world.Visit(std::move(wish));
    world.Step(150);
    const HotelId seen = world.Builder()->CurrentChosenHotel();
    world.Builder()->Close();
    REQUIRE(world.Until([&] { return world.IsPlaying() && !world.Builder(); }));
    return seen;
  };
  SUBCASE("he came for water") {
    // The wish for water comes first; the new hotel is put off to the next visit, not forgotten.
    CHECK(visit({.lacking = {SupplyType::Water}}) == HotelId::Hotel_1);
    CHECK(visit({}) == HotelId::Hotel_3);
  }
  SUBCASE("he has found the new hotel by himself") {
    // A journey there counts as having seen it, so the visit after the way back must not show it
    // again.
    REQUIRE(world.Travel(HotelId::Hotel_3));
    CHECK(visit({}) == HotelId::Hotel_3);
    REQUIRE(world.Travel(HotelId::Hotel_1));
  }
  // Both subcases end in Hotel_1 with the new hotel already seen, so the camera stays with the
  // player's own.
  CHECK(visit({}) == HotelId::Hotel_1);
}

TEST_CASE("a builder world that can't be opened leads back to the hotel, and the player may try again") {
  World world;
  // Makes the scene of this name fail to load until the list is cleared.
  world.broken = {"Builder"};
  The<GameEventSystem>().Emit(BuilderVisit{});
  REQUIRE(world.Until([&] { return world.Popup() && world.IsPlaying() && world.Screen() == ScreenType::Hud; }));
  CHECK(world.log.Count("Builder can't be opened") == 1);
  world.broken.clear();
  // The scene is whole again before the retry, and the popup gets time to settle.
  world.Step(40);
  world.Popup()->GetNode().Find("Card/Content/Buttons/Retry")->Need<engine::Button>().onClick.Raise();
  CHECK(world.Until([&] { return world.Screen() == ScreenType::BuilderHud; }));
}

TEST_CASE("a player who finds the stations before their lesson still gets its free station, and only one") {
  World world;
  The<Wallet>().SetValue(Currency::Dollar, 0);
  world.First().UpgradeRoom("Zone_2.Room_01", 1, 0);
  // What a station would cost now: nothing while it counts as a gift, else the price of its first
  // level.
  const auto price = [](const std::string& station) {
    const SupplyStationConfig& config = *The<BuilderConfig>().FindStation(station);
    return The<RoomResourcesManagementService>().IsGift(config) ? 0 : config.upgrades[0].cost;
  };
  CHECK(price(kPower) == 0);
  // Just the price of the water station, so the wallet is empty again after it.
  The<Wallet>().SetValue(Currency::Dollar, 500);
  CHECK(builder::Station(*The<BuilderConfig>().FindStation(kWater)).Begin());  // was paid for
  CHECK(The<Wallet>().GetValue(Currency::Dollar) == 0);
  // A station that was paid for doesn't use up the gift.
  CHECK(price(kPower) == 0);
  world.Session().Hotel->GetNode().Add<CharacterGoalsHandler>();
  The<GameEventSystem>().Emit(ShowCurrentGoalEvent{});  // the goal button leads there, even without any money
  REQUIRE(world.Until([&] { return world.Screen() == ScreenType::BuilderHud; }));
  world.Step(90);
  // The wallet is empty, so the build can begin only as a gift.
  world.Tap(kPower);
  world.Press("Card/Content/Offer/Build");
  CHECK(world.Saved(kPower).supplyStationState != SupplyStationState::None);
  CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew::BuilderTutorial));
  // More rooms are furnished, yet the stations keep their prices: the gift was given once.
  world.First().UpgradeRoom("Zone_2.Room_02", 1, 0);
  world.First().UpgradeRoom("Zone_2.Room_03", 1, 0);
  CHECK(price("1_PowerStation_2") == 900);
  CHECK(price(kWater) == 500);
}

TEST_CASE("the first room without electricity leads to a station that costs nothing") {
  tests::StartedGame game({}, R"({"IsBuilderOn": 1})");
  game.furnished = {HotelId::Hotel_1};
  // Writes a list of finished lessons with one left out, so that no other lesson gets in the way.
  // Each number brings its own comma, and the 0 at the end closes the list properly. It has to be
  // stored before the game starts.
  std::string known = "[";
  for (int lesson = 1; lesson < 50; ++lesson) {
    if (lesson != static_cast<int>(TutorialStateNew::BuilderTutorial)) known += std::to_string(lesson) + ",";
  }
  game.app.preferences.SetText("TutorialCompletedStates", known + "0]");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {.afterStart = 0, .calm = 0, .stillness = 0};
  // The player stays without money to the end, so whatever gets built must have been free.
  The<Wallet>().SetValue(Currency::Dollar, 0);
  game.Step(120);
  const auto lesson = [] { return The<TutorialService>().CurrentTutorialState(); };
  CHECK(lesson() == TutorialStateNew::None);
  bool isBuilding = false, isAhead = false;
  SUBCASE("") {}
  SUBCASE("unless the player builds one already") { isBuilding = true; }
  SUBCASE("and doesn't hold a player who went up before the lesson led him there") { isAhead = true; }
  if (isBuilding) StartBuild(The<HotelData>(), *The<BuilderConfig>().FindStation(kPower), game.app.clock.UtcNow());
  FindUpgrader(game.Session(), "Zone_2")->Upgrade(false, false);
  // Kept for the end of the case, where the same room has to have its electricity.
  const auto& room = dynamic_cast<RoomUpgrader&>(*FindUpgrader(game.Session(), "Zone_2.Room_01"));
  FindUpgrader(game.Session(), "Zone_2.Room_01")->Upgrade(false, false);
  CHECK(!room.SufficientResources);
  // Gives the lesson up to 80 rounds of 60 steps. The run with the player ahead leaves the loop as
  // soon as the lesson begins, as he has to go up before it leads him there.
  for (int i = 0; i < 80 && !(isAhead && lesson() != TutorialStateNew::None); ++i) game.Step(60);  // the lesson waits
  if (isBuilding) {
    CHECK(lesson() == TutorialStateNew::None);  // the lesson has nothing left to teach
    return;
  }
  CHECK(game.Until([&] { return lesson() == TutorialStateNew::BuilderTutorial; }));
  if (isAhead) {
    const auto world = [&] { return game.app.scenes.FindAnywhere<builder::BuilderWorld>(); };
    The<GameEventSystem>().Emit(BuilderVisit());
    REQUIRE(game.Until([&] { return world() != nullptr; }));
    game.Step(60);
    builder::Station gift(*The<BuilderConfig>().FindStation(kPower));
    // Marked as a gift by hand, for an empty wallet couldn't pay for it.
    gift.isGift = true;
    CHECK(gift.Begin());
    // Further rooms are furnished while the player is away and the lesson is still going on.
    for (const char* thirsty : {"Zone_3", "Zone_3.Room_01"})
      FindUpgrader(game.Session(), thirsty)->Upgrade(false, false);
    world()->Close();
  }

  // The player taps whatever the hand points at, and closes the last popup.
  const auto tap = [&](const engine::Node& widget) {
    using Kind = engine::Pointer::Event::Kind;
    // Turns the widget's place into a pixel and goes through the pointer instead of raising the
    // click, so a widget that is covered or blocked would leave the lesson unfinished.
    const engine::vec2 place = The<UIController>().UiCamera().WorldToViewport(widget.Position());
    const engine::vec2 pixel = place * engine::vec2(game.app.renderer.Width(), game.app.renderer.Height());
    for (const Kind kind : {Kind::Down, Kind::Up}) {
      game.app.pointer.Push({kind, pixel});
      game.Step(2);
    }
  };
  // Stops as soon as the lesson is over; after 60 rounds the check below fails instead of waiting
  // on.
  for (int second = 0; second < 60 && lesson() != TutorialStateNew::None; ++second) {
    game.Step(60);
    const auto* hint = The<UIController>().GetNode().GetBelow<TutorialUIHelper>();
    // There may be no hint at the moment, or one without a hand; then the round just passes.
    if (hint && hint->Finger()) tap(*hint->Finger());
    const auto& popups = The<UIController>().PopupManager().ActivePopups();
    if (!popups.empty() && popups.front()->PopupType() == PopupType::BuilderTutorialPopup) {
      popups.front()->GetNode().Find("Card/Content/Ok")->Need<engine::Button>().onClick.Raise();
    }
  }
  CHECK(lesson() == TutorialStateNew::None);
  CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew::BuilderTutorial));
  if (isAhead) return;
  const auto isOffer = [](const kit::Report& report) {
    return report.name == "supply_upgrade_available" && report.tag == kPower;
  };
  // The station is reported as available once, however long the lesson took.
  CHECK(std::ranges::count_if(game.kit.publisher.RecentReports(), isOffer) == 1);
  // Built as well as opened, all by following the hand.
  CHECK(FindStation(The<HotelData>(), kPower).level == 1);
  CHECK(room.SufficientResources);
  CHECK(The<Wallet>().GetValue(Currency::Dollar) == 0);
  CHECK(game.IsPlaying());
  // The lesson mustn't leave popups blocked behind it.
  CHECK(The<UIController>().PopupManager().PopupCreationAllowed());
}
