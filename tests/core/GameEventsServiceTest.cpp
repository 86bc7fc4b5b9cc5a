/*
 * Steps a simulated game frame by frame and checks which queued presentation runs, when it starts
 * and what ends it. Stage builds a UI, the hotel signals and the service on top of them, then
 * raises the signals that begin the settling time. Tests queue requests with TryShowEvent, step
 * frames, open or close popups or switch the game state, and read the result from a text log in
 * which "+" marks the start of an event and "-" its end. Time passes through Step alone, so the
 * frame counts between calls are part of what is tested.
 */
#include "core/GameEventsService.h"

#include <doctest/doctest.h>

#include "startup/GameSession.h"
#include "startup/HotelsController.h"
#include "startup/TimeService.h"
#include "tests/ui/InterfaceRoot.h"

using namespace core;
using enum GameEventType;
using startup::GameStateType;
using ui::PopupType;

namespace {

constexpr int kSettled = 40;  // frames after which a loaded hotel has settled

struct Requester : engine::Mortal {};

struct Stage {
  tests::InterfaceRoot ui;
  tests::TestRun& run = *ui.run;
  std::shared_ptr<startup::TimeService> time = std::make_shared<startup::TimeService>();
  std::shared_ptr<startup::GameStateService> state = std::make_shared<startup::GameStateService>();
  startup::HotelsController& hotels = run.Place<startup::HotelsController>("HotelsController", {});
  startup::GameSession& session = run.Place<startup::GameSession>("Session", {});
  // Must stay below hotels, ui, time and state: members are constructed in the order of
  // declaration, and the service takes all of them.
  GameEventsService events{hotels, *ui.popups, time, state};
  Requester a, b;
  std::string log;

  // The log handler is added before any signal is raised, so no change can be missed. The state is
  // Ingame before the hotel loads, which leaves settling as the one thing a fresh Stage has to
  // wait for.
  Stage() {
    events.OnGameEventStateChanged.Add([this](GameEventType type, bool isActive) {
      log += (isActive ? "+" : "-") + std::string(engine::ToName(type)) + " ";
    });
    state->SetState(GameStateType::Ingame);
    hotels.OnInitialized.Raise();
    hotels.OnHotelLoaded.Raise(session);
  }

  auto PopupData(PopupType type, bool tracksStack = false) {
    return std::make_shared<OfferPopupGameEventTracker::OfferPopupGameEventTrackerData>(*ui.popups, type, tracksStack);
  }
  void Show(GameEventType type, PopupType popup, bool tracksStack = false) {
    // Every request made here comes from the same requester, so tests that need two competing
    // requesters call TryShowEvent themselves.
    events.TryShowEvent(type, a, [this, popup] { ui.popups->Show(popup); }, PopupData(popup, tracksStack));
  }
};

}  // namespace

TEST_CASE("presentations run one at a time, the most important first, two frames after the way is free") {
  Stage stage;
  stage.Show(PiggyBank, PopupType::SettingsPopup);
  stage.run.Step(20);
  CHECK(stage.log.empty());  // the hotel hasn't settled yet
  // Asked for second but shown first: the type decides, not the order of requests. PiggyBank has
  // to wait until the first popup is closed, and its own "-" is missing from the final log because
  // its popup is still open.
  stage.Show(CurrencySeparationShow, PopupType::InAppPopup);
  stage.run.Step(20);
  CHECK(stage.log == "+CurrencySeparationShow ");
  CHECK(stage.events.CurrentEventType() == CurrencySeparationShow);
  stage.run.Step(20);
  stage.ui.popups->ClosePopup(PopupType::InAppPopup);
  stage.run.Step(30);
  CHECK(stage.log == "+CurrencySeparationShow -CurrencySeparationShow +PiggyBank ");
}

TEST_CASE("nothing starts over a popup or outside of normal play, and each wait listens once") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.ui.popups->Show(PopupType::SettingsPopup);
  int runs = 0;
  // No tracker data is passed, so nothing tells the service that this presentation is over; it
  // stays busy until the test stops it.
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.a, [&] { ++runs; });
  stage.run.Step(10);
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.b, [&] { ++runs; });
  stage.run.Step(10);
  // The state leaves Ingame before the popup closes, so there is no moment at which both
  // conditions for a start are met.
  stage.state->SetState(GameStateType::Map);
  stage.ui.popups->ClosePopup(PopupType::SettingsPopup);
  stage.run.Step(30);
  CHECK(runs == 0);
  CHECK(stage.events.LaunchIsBlocked());
  stage.state->SetState(GameStateType::IngameBuildBlocked);
  stage.run.Step(5);
  stage.state->SetState(GameStateType::Ingame);
  // No handler may be left once play is normal again. Two requests and several blocked stretches
  // came before, so a wait that subscribed anew each time would show up here.
  CHECK(stage.state->OnGameStateChanged.IsEmpty());
  stage.run.Step(5);
  CHECK(runs == 1);

  // The other request is dropped first; only then does the running one end.
  stage.events.StopAllTypeEvents(PlayerUpgradePopup);
  CHECK(stage.events.IsBusy());
  stage.events.StopAllTypeEvents(PlayerUpgradePopup);
  CHECK(!stage.events.IsBusy());
  stage.run.Step(5);
  // The request of the second requester was dropped, not postponed: five frames with a free way
  // don't bring it back.
  CHECK(runs == 1);
}

TEST_CASE("a popup that gave way to another has not ended") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.Show(StarsPopupShow, PopupType::InAppPopup, true);
  stage.run.Step(30);
  // The popup has to be on the stack before it is hidden, as that is how the tracker can tell
  // giving way from closing. Forty frames under the other popup leave the event running; closing
  // InAppPopup itself ends it.
  stage.ui.popups->AddTopPopupToStack();
  stage.ui.popups->HideCurrentAndShow(PopupType::SettingsPopup);
  stage.run.Step(40);
  CHECK(stage.events.IsBusy());
  stage.ui.popups->ClosePopup(PopupType::SettingsPopup);
  stage.run.Step(40);
  stage.ui.popups->ClosePopup(PopupType::InAppPopup);
  stage.run.Step(40);
  CHECK(stage.log == "+StarsPopupShow -StarsPopupShow ");
}

TEST_CASE("whoever has no tracker takes its own request away and runs once") {
  Stage stage;
  int runs = 0;
  stage.events.OnGameEventStateChanged.Add([&](GameEventType type, bool isActive) {
    // Withdrawing the request from inside the start notification must free the service at once,
    // yet the action still runs exactly once.
    if (isActive) stage.events.StopEventTypeByTarget(type, stage.a);
    CHECK(!stage.events.IsBusy());
  });
  stage.events.TryShowEvent(DailyBonus, stage.a, [&] { ++runs; });
  // The same type for the same target is refused with a log message, which is why runs ends at 1
  // and not 2.
  stage.events.TryShowEvent(DailyBonus, stage.a, [&] { ++runs; });
  CHECK(stage.run.log.Count("Event for target is already scheduled: Requester") == 1);
  CHECK(stage.events.IsEventSheduled(DailyBonus, stage.a));
  stage.run.Step(kSettled + 10);
  CHECK(runs == 1);
  CHECK(stage.log == "+DailyBonus -DailyBonus ");
}

TEST_CASE("closing the hotel ends the running presentation and drops the others") {
  Stage stage;
  stage.run.Step(kSettled);
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.a, [] {});
  stage.run.Step(3);
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.b, [] { FAIL("belongs to a closed hotel"); });
  stage.hotels.OnHotelClosed.Raise(stage.session);
  // Checked without a step in between: the end is reported while OnHotelClosed is being raised.
  CHECK(stage.log == "+PlayerUpgradePopup -PlayerUpgradePopup ");
  int runs = 0;
  // A request made while no hotel is open is kept, not refused. It runs after the next hotel has
  // loaded and settled.
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.a, [&] { ++runs; });
  stage.run.Step(kSettled);
  CHECK(runs == 0);
  stage.hotels.OnHotelLoaded.Raise(stage.session);
  stage.run.Step(kSettled);
  CHECK(runs == 1);
}

TEST_CASE("a presentation that fails to start doesn't block the others") {
  Stage stage;
  stage.run.Step(kSettled);
  int runs = 0;
  // The exception ends up in the log instead of leaving Step, and the second requester gets its
  // turn within the same ten frames.
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.a, [] { throw std::runtime_error("no popup"); });
  stage.events.TryShowEvent(PlayerUpgradePopup, stage.b, [&] { ++runs; });
  stage.run.Step(10);
  CHECK(runs == 1);
  CHECK(stage.run.log.Count("no popup") == 1);
}
