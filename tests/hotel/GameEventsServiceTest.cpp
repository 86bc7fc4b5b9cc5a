/*
 * Checks how presentations queue for a turn on the screen. A stage builds the service with real
 * popups and game state, but raises the hotel's events by hand instead of loading one. Each
 * request is a detached coroutine that waits for its turn and then holds it until the test sets a
 * flag, so the test decides how long a presentation lasts. Starts and ends are written to a log
 * string, and a counter tells how many requests got their turn.
 */
#include "hotel/GameEventsService.h"

#include <doctest/doctest.h>

#include "core/TimeService.h"
#include "engine/input/Pointer.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/Ads.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/InterfaceRoot.h"
#include "tests/support/StartedGame.h"

using namespace game;
using enum GameEventType;
using game::GameStateType;
using game::PopupType;

namespace {

constexpr int kSettled = 40;  // frames after which a loaded hotel has settled

// Stands for whoever asks for a turn. Its class name is part of the log message that the test for
// refused requests looks for.
struct Requester : engine::Mortal {};

// The order of the members matters: run refers into ui, and the service needs the hotels, popups,
// time and state before it. The log comes first, so it outlives the service whose listener writes
// to it. That listener captures this, so a Stage must not be moved.
struct Stage {
  std::string log;
  tests::InterfaceRoot ui;
  tests::TestRun& run = *ui.run;
  std::shared_ptr<game::TimeService> time = std::make_shared<game::TimeService>();
  std::shared_ptr<game::GameStateService> state = std::make_shared<game::GameStateService>();
  game::HotelsController& hotels = run.Place<game::HotelsController>("HotelsController", {});
  game::GameSession& session = run.Place<game::GameSession>("Session", {});
  GameEventsService events{hotels, *ui.popups, time, state};
  Requester a, b;

  Stage() {
    events.OnGameEventStateChanged.Add([this](GameEventType type, bool isActive) {
      log += (isActive ? "+" : "-") + std::string(engine::ToName(type)) + " ";
    });
    state->SetState(GameStateType::Ingame);
    // Raised by hand, these two events make the service believe that a hotel is open. The frames
    // until it has settled count from here.
    hotels.OnInitialized.Raise();
    hotels.OnHotelLoaded.Raise(session);
  }

  /// Waits for a turn, and holds it until `isOver` is set or the requester is gone.
  void Show(GameEventType type, const Requester& who) { Present(who, this, type).Detach(); }
  static engine::Task<> Present(const Requester& who, Stage* stage, GameEventType type) {
    // The turn is a local of the coroutine, so it is given back however the coroutine ends, by
    // running out or by an exception.
    const Turn turn = co_await stage->events.TryShowEvent(type, who);
    // Counted before the possible throw, so a failing presentation counts as a run too.
    ++stage->runs;
    if (stage->fails) throw std::runtime_error("no popup");
    co_await engine::Until([stage] { return stage->isOver; });
  }
  int runs = 0;
  bool isOver = false, fails = false;
};

}  // namespace

TEST_CASE("presentations run one at a time, the most important first, two frames after the way is free") {
  Stage stage;
  stage.Show(PiggyBank, stage.a);
  stage.run.Step(20);
  CHECK(stage.log.empty());  // the hotel hasn't settled yet
  stage.Show(CurrencySeparationShow, stage.a);
  stage.run.Step(20);
  // 40 frames have passed in all, enough to settle. PiggyBank asked first, yet the more important
  // request goes before it.
  CHECK(stage.log == "+CurrencySeparationShow ");
  CHECK(stage.events.CurrentEventType() == CurrencySeparationShow);
  // The flag stays set, so PiggyBank ends as soon as it has started, and ten frames are enough for
  // both.
  stage.isOver = true;
  stage.run.Step(10);
  CHECK(stage.log == "+CurrencySeparationShow -CurrencySeparationShow +PiggyBank -PiggyBank ");
}

TEST_CASE("nothing starts behind an advert") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  REQUIRE(game.Travel(HotelId::Hotel_1));
  const auto advert = Ads::ShowRewardsAd("test");
  const auto turn = The<GameEventsService>().TryShowEvent(PiggyBank, game.Session());
  game.Step(120);
  CHECK(!turn.IsSet());
  CHECK(game.Until([&] { return turn.IsSet(); }));
  // Looked at in the moment the turn arrives, this proves the order: the advert had ended before.
  CHECK(advert.IsDone());
}

TEST_CASE("no lesson takes the joystick from under the thumb") {
  Stage stage;
  // Settling is over before the finger goes down, so the only thing left to hold the lesson back
  // is the pressed pointer.
  stage.run.Step(kSettled);
  stage.run.app.pointer.Push({engine::Pointer::Event::Kind::Down, {100, 100}});
  stage.Show(GameEventType::Tutorial, stage.a);
  stage.run.Step(60);
  CHECK(stage.runs == 0);
  stage.run.app.pointer.Push({engine::Pointer::Event::Kind::Up, {100, 100}});
  stage.run.Step(10);
  CHECK(stage.runs == 1);
}

TEST_CASE("nothing starts over a popup or outside of normal play, and each wait listens once") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.ui.popups->Show(tests::kSlow);
  stage.Show(PlayerUpgradePopup, stage.a);
  stage.run.Step(10);
  // The same type is accepted twice because the requesters differ.
  stage.Show(PlayerUpgradePopup, stage.b);
  stage.run.Step(10);
  // The state changes before the popup closes, so one obstacle takes over from the other without a
  // free frame between them.
  stage.state->SetState(GameStateType::Map);
  stage.ui.popups->ClosePopup(tests::kSlow);
  stage.run.Step(30);
  CHECK(stage.runs == 0);
  CHECK(stage.events.LaunchIsBlocked());
  stage.state->SetState(GameStateType::IngameBuildBlocked);
  stage.run.Step(5);
  stage.state->SetState(GameStateType::Ingame);
  // Checked before another frame runs: the waits have already removed their listeners within the
  // change of state.
  CHECK(stage.state->OnGameStateChanged.IsEmpty());
  stage.run.Step(5);
  // Only one of the two requests runs, as the first holds its turn while isOver is unset.
  CHECK(stage.runs == 1);
}

TEST_CASE("a second request for the same target is refused") {
  Stage stage;
  stage.isOver = true;
  stage.Show(DailyBonus, stage.a);
  stage.Show(DailyBonus, stage.a);
  // The refusal is logged at once, with no frame in between, and the first request stays
  // scheduled.
  CHECK(stage.run.log.Count("Event for target is already scheduled: Requester") == 1);
  CHECK(stage.events.IsEventSheduled(DailyBonus, stage.a));
  stage.run.Step(kSettled + 10);
  CHECK(stage.log == "+DailyBonus -DailyBonus ");
}

TEST_CASE("closing the hotel ends the running presentation and drops the others") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.Show(PlayerUpgradePopup, stage.a);
  stage.run.Step(3);
  stage.Show(PlayerUpgradePopup, stage.b);
  stage.hotels.OnHotelClosed.Raise(stage.session);
  // Closing ends the turn at once, without waiting for a frame or for isOver.
  CHECK(stage.log == "+PlayerUpgradePopup -PlayerUpgradePopup ");
  // A request made while no hotel is open isn't refused. It waits, and starts after the next hotel
  // has loaded and settled.
  stage.Show(PiggyBank, stage.a);
  stage.run.Step(kSettled);
  CHECK(stage.runs == 1);
  stage.hotels.OnHotelLoaded.Raise(stage.session);
  stage.run.Step(kSettled);
  CHECK(stage.runs == 2);
  // The second run is PiggyBank, so the popup request of b was really dropped at closing and not
  // just delayed.
  CHECK(stage.events.CurrentEventType() == PiggyBank);
  stage.isOver = true;  // the end of a turn from before doesn't end this one early
  stage.run.Step(1);
  CHECK(!stage.events.IsBusy());
}

TEST_CASE("a request that waited behind a popup of the last hotel starts nothing early in the next") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.ui.popups->Show(tests::kSlow);
  stage.Show(PiggyBank, stage.a);
  stage.run.Step(10);
  stage.hotels.OnHotelClosed.Raise(stage.session);
  stage.hotels.OnHotelLoaded.Raise(stage.session);
  // The same type and requester can ask again, because closing dropped the earlier request.
  stage.Show(PiggyBank, stage.a);
  stage.ui.popups->ClosePopup(tests::kSlow);
  stage.run.Step(20);
  // The way is free, but the newly loaded hotel hasn't settled. A leftover wait from the last
  // hotel would have started by now.
  CHECK(stage.runs == 0);
  stage.run.Step(kSettled);
  CHECK(stage.runs == 1);
}

TEST_CASE("a turn ends with its requester, and with an error") {
  Stage stage;
  stage.run.Step(kSettled);
  auto gone = std::make_unique<Requester>();
  stage.Show(PlayerUpgradePopup, *gone);
  stage.run.Step(10);
  CHECK(stage.events.IsBusy());
  // Destroying the requester frees the turn at once, although its coroutine was still waiting for
  // isOver.
  gone = nullptr;
  CHECK(!stage.events.IsBusy());
  stage.fails = true;
  stage.Show(PlayerUpgradePopup, stage.a);
  stage.run.Step(10);
  CHECK(stage.runs == 2);
  CHECK(!stage.events.IsBusy());
  // The coroutine is detached, so its exception reaches the log instead of the test.
  CHECK(stage.run.log.Count("no popup") == 1);
}
