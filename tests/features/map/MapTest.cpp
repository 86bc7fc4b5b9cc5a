/*
 * Plays the map between the hotels in a whole game: opening it from the elevator, travelling,
 * collecting income, buying upgrades, prestige and the seasonal hotel. World starts the game with
 * Hotel_2 open; OpenMap has to succeed before Tap can be used, and a tap on an open hotel's island
 * brings up the popup that Press and Click work on. The tests prepare progress and money straight
 * in the global services and read them there again afterwards.
 */
#include "features/map/MapLocation.h"

#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "economy/CurrencyData.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/StoredMoney.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/StoredMoney.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "hotel/Conditions.h"
#include "hotel/EventHotelUnlockHandler.h"
#include "hotel/Hotel.h"
#include "hotel/HotelStats.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Elevator.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;
using game::Currency;
using tests::StartedGame;

namespace {

/// A game in which the second hotel is open and known.
struct World : StartedGame {
  explicit World(const std::string& remoteDocument = "{}") : StartedGame({}, remoteDocument) {
    REQUIRE(Until([&] { return IsPlaying(); }));
    The<GameData>().UnlockHotel(HotelId::Hotel_2);
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_2, 1);
  }
  map::MapLocation* Map() { return app.scenes.FindAnywhere<map::MapLocation>(); }
  bool OpenMap() {
    The<GameEventSystem>().Emit(ElevatorEntered{});
    return Until([&] { return Map() && Screen() == ScreenType::Map; });
  }
  ScreenType Screen() const {
    const auto screen = The<UIController>().ScreenManager().ActiveScreen();
    return screen ? screen->ScreenType() : ScreenType::None;
  }
  PopupBase* Popup() const {
    // Gives the popup at the front of the list, or null when none is open. Click uses it without
    // asking and so needs an open one.
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    return open.empty() ? nullptr : open.front().Get();
  }
  /// Presses a button of the popup that comes next.
  void Press(PopupType type, const char* button) {
    REQUIRE(Until([&] { return Popup() && Popup()->PopupType() == type; }));
    Step(40);
    Click(button);
    Step(2);
  }
  void Click(const char* name) {
    const auto& button = Popup()->GetNode().Find(name)->Need<engine::Button>();
    // A button that can't be pressed ignores the click without failing the test, so callers have
    // to check the result in the wallet or the game's data.
    if (button.isInteractable) button.onClick.Raise();
  }
  void Tap(HotelId hotel) {
    const engine::Camera& camera = *Map()->Camera().mapCamera;
    // The island's world position becomes a share of the window and then a pixel: (0.5, 0.5) in a
    // window of 1600 x 900 is pixel (800, 450). Down and up happen there with steps in between, so
    // the game sees a tap and not a drag.
    const engine::vec2 place = camera.WorldToViewport(Map()->GetIslandById(hotel)->GetNode().Position());
    const engine::vec2 pixel = place * engine::vec2(app.renderer.Width(), app.renderer.Height());
    app.pointer.Push({engine::Pointer::Event::Kind::Down, pixel});
    Step(2);
    app.pointer.Push({engine::Pointer::Event::Kind::Up, pixel});
    Step(2);
  }
  bool IsBackInHotel() {
    // Only the first part is waited for; the flag, the leave to create popups and the hotel's
    // camera must already be right when the screen is back.
    return Until([&] { return IsPlaying() && !Map() && Screen() == ScreenType::Hud; }) &&
           !The<ReactiveData>().IsMapOpened.Value() && The<UIController>().PopupManager().PopupCreationAllowed() &&
           Session().Hotel->worldCamera->GetNode().IsActive();
  }
};

}  // namespace

TEST_CASE("the elevator leads to the map, and the map to any open hotel") {
  World world;
  REQUIRE(world.OpenMap());
  CHECK(The<GameStateService>().CurrentState() == GameStateType::Map);
  CHECK(The<ReactiveData>().IsMapOpened.Value());
  world.Step(120);
  HotelId expected = HotelId::Hotel_1;
  SUBCASE("closing the map leads back") { world.Map()->Close(); }
  SUBCASE("the hotel that he came from can be chosen") {
    world.Tap(HotelId::Hotel_1);
    world.Press(PopupType::HotelStatsPopup, "Card/Content/Buttons/Travel");
  }
  SUBCASE("another open hotel can be chosen") {
    world.Tap(HotelId::Hotel_2);
    world.Press(PopupType::HotelStatsPopup, "Card/Content/Buttons/Travel");
    expected = HotelId::Hotel_2;
  }
  SUBCASE("a locked hotel stays locked") {
    world.Tap(HotelId::Hotel_3);
    world.Step(60);
    CHECK(!world.Popup());
    world.Map()->Close();
  }
  CHECK(world.IsBackInHotel());
  CHECK(world.Session().hotel == expected);
}

TEST_CASE("the map shows its whole width, whatever shape the window takes meanwhile") {
  World world;
  REQUIRE(world.OpenMap());
  const engine::Camera& camera = *world.Map()->Camera().mapCamera;
  for (const auto& [width, height] : {std::pair{1600, 900}, {900, 900}, {768, 1024}, {585, 1266}}) {
    CAPTURE(width);
    world.app.renderer.Resize(width, height);
    world.Step(2);
    for (const HotelId hotel : {HotelId::Hotel_1, HotelId::Hotel_2}) {
      const float across = camera.WorldToViewport(world.Map()->GetIslandById(hotel)->GetNode().Position()).x;
      CHECK(std::abs(across - 0.5f) < 0.35f);
    }
  }
  // Holds for the last and narrowest window: 21.64 * 585 / 1266 is about 10, so the size is 10
  // divided by the window's ratio of width to height.
  CHECK(camera.orthographicSize == doctest::Approx(21.64f).epsilon(0.001));
}

TEST_CASE("a new hotel comes out of its clouds in full view, also near the edge of the map") {
  World world;
  The<GameData>().UnlockHotel(HotelId::Hotel_3);
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_3, 1);
  // Hotel_4 gets no level, unlike Hotel_3, which makes it the new one that the map has to show.
  The<GameData>().UnlockHotel(HotelId::Hotel_4);
  REQUIRE(world.OpenMap());
  world.Step(60 * 4);
  map::MapCameraController& camera = world.Map()->Camera();
  const auto place = [&] {
    return camera.mapCamera->WorldToViewport(world.Map()->GetIslandById(HotelId::Hotel_4)->IndicatorRoot().Position());
  };
  CHECK(std::abs(place().x - 0.5f) < 0.25f);
  CHECK(std::abs(place().y - 0.5f) < 0.25f);
  world.Step(60 * 6);
  const engine::vec3 end = camera.GetNode().Position();
  CHECK(glm::distance(end, camera.CheckBorders(end)) < 0.01f);  // nothing beyond the map is seen
}

TEST_CASE("a map that can't be opened leads back to the hotel") {
  World world;
  world.broken = {"GlobalMap"};
  // Sent by hand, since OpenMap would wait for a map that never comes.
  The<GameEventSystem>().Emit(ElevatorEntered{});
  world.Step(20);
  CHECK(world.log.Count("GlobalMap can't be opened") == 1);
  CHECK(world.IsBackInHotel());
}

TEST_CASE("the income of a hotel is collected once, for gems") {
  World world;
  The<GameData>().FindHotel(HotelId::Hotel_2)->UpgradeRoom("Zone_1.Room_01", 1, 0);
  // Sets the hotel's saved time 8 hours back, so that income has piled up: about 576 here,
  // collected for 20 - 17 = 3 gems.
  GameData::SetDateTime(*The<GameData>().FindHotel(HotelId::Hotel_2),
                        world.app.clock.UtcNow() - engine::TimeSpan::FromHours(8));
  The<Wallet>().SetValue(Currency::Gem, 20);
  CurrencyData::SetWasHardButtonUnlocked(true);
  const float money = The<Wallet>().GetValue(Currency::Dollar2);
  REQUIRE(world.OpenMap());
  world.Step(120);
  world.Tap(HotelId::Hotel_2);
  world.Press(PopupType::HotelStatsPopup, "Card/Content/Buttons/Gems");
  CHECK(The<Wallet>().GetValue(Currency::Dollar2) - money == doctest::Approx(576).epsilon(0.01));
  CHECK(The<Wallet>().GetValue(Currency::Gem) == 17);
  world.Press(PopupType::HotelStatsPopup, "Card/Content/Buttons/Gems");
  CHECK(The<Wallet>().GetValue(Currency::Gem) == 17);  // there is nothing to pay for

  The<Wallet>().SetValue(Currency::Token, 100);
  const auto bought = [] { return The<HotelsData>().GetUsedPassiveUpgrades(HotelId::Hotel_2).size(); };
  const float price = The<HotelsData>().GetPassiveIncomeUpgradeInfos(HotelId::Hotel_2, false).at(0).cost.value;
  world.Press(PopupType::HotelStatsPopup, "Card/Content/Upgrades/IncomeUpgrade/Body/Buy");
  CHECK(The<Wallet>().GetValue(Currency::Token) == 100 - price);
  CHECK(The<Wallet>().GetValue(Currency::Gem) == 17);
  // Click is used instead of Press, whose 40 steps of waiting would spoil the quick tapping. The
  // five taps come within 60 steps and must buy nothing more; after another 120 steps the button
  // works again.
  for (int tap = 0; tap < 5; ++tap) {  // the next upgrade slides in under the finger
    world.Click("Card/Content/Upgrades/IncomeUpgrade/Body/Buy");
    world.Step(12);
  }
  CHECK(bought() == 1);
  world.Step(120);
  world.Click("Card/Content/Upgrades/IncomeUpgrade/Body/Buy");
  CHECK(bought() == 2);
}

TEST_CASE("the limit of offline income isn't shown beside a larger amount") {
  // With 100 left at the reception the limit is shown; 50,000 is more than the limit, which would
  // then contradict the amount beside it. Each amount gets a world of its own.
  for (const float left : {100.0f, 50'000.0f}) {
    World world;
    SetStoredMoney("Lobby.Reception", "Hotel_2", left);
    REQUIRE(world.OpenMap());
    world.Step(120);
    world.Tap(HotelId::Hotel_2);
    REQUIRE(world.Until([&] { return world.Popup() != nullptr; }));
    CHECK(world.Popup()->GetNode().Find("Card/Content/Figures/Away/Amount/Most")->IsActiveSelf() == (left == 100));
  }
}

TEST_CASE("prestige restarts the hotel that was asked about, if it still may") {
  World world;
  // The level is changed by the amount given: 1 becomes 21 here, and the -20 further down takes it
  // back to 1.
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_2, 20);
  REQUIRE(The<GameData>().CanUpgradePrestige(HotelId::Hotel_2));
  SetStoredMoney("Lobby.Reception", "Hotel_2", 700);  // still on its stack
  const float money = The<Wallet>().GetValue(Currency::Dollar2);
  const auto task = OfferPrestige(HotelId::Hotel_2);
  SUBCASE("it still may") {
    world.Press(PopupType::PrestigeUpgradePopup, "Card/Content/Buttons/Yes");
    REQUIRE(world.Until([&] { return task.IsDone(); }));
    CHECK(The<GameData>().GetHotelPrestige(HotelId::Hotel_2) == 1);
    CHECK(The<GameData>().GetHotelPrestige(HotelId::Hotel_1) == 0);
    // The reward is looked up for prestige 0, the level before the restart, and the 700 from the
    // stack must be added rather than lost.
    CHECK(The<Wallet>().GetValue(Currency::Dollar2) - money ==
          GetPrestigeUpgradeRewardByLevel(HotelId::Hotel_2, 0).front().value + 700);
    CHECK(GetStoredMoney("Lobby.Reception", "Hotel_2") == 0);
    CHECK(The<Wallet>().GetValue(Currency::Token) == 30);
    CHECK(IsHotelToReset(HotelId::Hotel_2));
  }
  SUBCASE("it may no longer") {
    // The level drops while the question is already on the screen, so having been allowed when it
    // was asked isn't enough.
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_2, -20);
    world.Press(PopupType::PrestigeUpgradePopup, "Card/Content/Buttons/Yes");
  }
  SUBCASE("the player says no") { world.Press(PopupType::PrestigeUpgradePopup, "Card/Content/Buttons/No"); }
  // Whatever the answer, the popup must close and the task finish, or whoever waits for it would
  // hang.
  CHECK(world.Until([&] { return task.IsDone() && !world.Popup(); }));
}

TEST_CASE("the seasonal hotel is open for its time, and its end is shown once") {
  constexpr HotelId kHotel = HotelId::Hotel_Halloween;
  World world(R"({"isHalloweenEnabled": "1", "halloweenActiveTime": "2"})");
  auto& special = The<SpecialHotelsService>();
  special.CompleteActiveHotel();  // there is none
  CHECK(special.SavedPendingEndedHotel() == HotelId::None);
  CHECK(special.FindHotelToStart() == kHotel);
  special.StartHotel(kHotel);
  CHECK(The<GameData>().IsHotelUnlocked(kHotel));
  // Exact, since no step is taken between the start and this check; the 3 hours skipped below go
  // past these 2.
  CHECK(special.GetActiveHotelTimeLeft().TotalHours() == 2);
  CHECK(!SpecialHotelsService::IsHotelEndingPending(kHotel));
  world.Skip(engine::TimeSpan::FromHours(3));
  world.Step(120);
  CHECK(SpecialHotelsService::IsHotelEndingPending(kHotel));
  REQUIRE(world.OpenMap());
  // The popup opens on the map without a tap, and once its button is pressed the hotel is no
  // longer in progress and isn't offered for another start.
  world.Press(PopupType::HalloweenPopup, "Card/Content/Go");
  const auto& reports = world.kit.publisher.RecentReports();
  const auto shown = std::ranges::find(reports, "event_screen_opened", &kit::Report::name);
  REQUIRE(shown != reports.end());
  CHECK(shown->texts[0] == "force");  // it came by itself
  CHECK(!SpecialHotelsService::IsHotelInProgress(kHotel));
  CHECK(special.FindHotelToStart() == HotelId::None);
}

TEST_CASE("a hotel keeps the seasonal one locked until it has come far enough, but not after a prestige") {
  World world(R"({"isHalloweenEnabled": "1"})");
  const auto& special = The<SpecialHotelsService>();
  // Opens Hotel_1 anew with the given prestige and fits it with a lock that asks for 50 tokens;
  // the condition is set before Initialize, which starts the lock. The lock belongs to the hotel
  // just opened, so the reference mustn't be used after the next call.
  const auto open = [&](int prestige) -> EventHotelUnlockHandler& {
    The<GameData>().FindHotel(HotelId::Hotel_1)->prestigeLevel = prestige;
    REQUIRE(world.Travel(HotelId::Hotel_1));
    Hotel& hotel = *world.Session().Hotel;
    auto& lock = hotel.GetNode().Add<EventHotelUnlockHandler>();
    const auto condition = std::make_shared<IsEnoughMoneyCondition>();
    condition->moneyAmount = {Currency::Token, 50};
    lock.hotelUnlockCondition = condition;
    hotel.eventHotelUnlockHandler = lock;
    lock.Initialize(world.Session());
    return lock;
  };
  EventHotelUnlockHandler& lock = open(0);
  int unlocks = 0;
  lock.OnUnlocked.Add([&unlocks] { ++unlocks; });
  CHECK(special.FindHotelToStart() == HotelId::None);
  // 49 tokens are too few and 50 are just enough. The lock stays open even with 0 afterwards. No
  // step is taken in between, so the unlocking must happen within SetValue itself.
  for (const float tokens : {49.0f, 50.0f, 60.0f, 0.0f}) {
    CAPTURE(tokens);
    The<Wallet>().SetValue(Currency::Token, tokens);
    CHECK(special.FindHotelToStart() == (unlocks == 0 ? HotelId::None : HotelId::Hotel_Halloween));
  }
  CHECK(unlocks == 1);
  // The wallet still holds 0 tokens from the loop, so the condition isn't met and it is the
  // prestige alone that opens the way.
  open(1);
  CHECK(special.FindHotelToStart() == HotelId::Hotel_Halloween);
}

TEST_CASE("the seasonal hotel starts over with the first visit, and only with that") {
  constexpr HotelId kHotel = HotelId::Hotel_Halloween;
  World world(R"({"isHalloweenEnabled": "1"})");
  world.furnished = {kHotel};
  The<SpecialHotelsService>().StartHotel(kHotel);
  const auto visit = [&world] {
    // Stores 700 for the reception, enters the hotel and reads what its stack holds; the way back
    // to Hotel_1 makes the next call a new visit.
    SetStoredMoney("Lobby.Reception", "Hotel_Halloween", 700);
    REQUIRE(world.Travel(kHotel));
    const float money = world.Session().Hotel->reseption->stack->CurrentValue();
    REQUIRE(world.Travel(HotelId::Hotel_1));
    return money;
  };
  CHECK(visit() == 0);  // that was of another year
  // The second visit must keep the 700; the stack may hold more by then.
  CHECK(visit() >= 700);
}
