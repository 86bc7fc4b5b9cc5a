/*
 * Runs the lesson as one coroutine that goes from a dark room in the hotel to the stations and
 * back. Teach awaits the steps in order and gives up as soon as one returns false or finds nothing
 * to show. Steps that hide or block something register the undoing with the stage's AtEnd. The
 * listeners added in Initialize decide when the lesson is triggered. Station::Begin marks the same
 * tutorial state as completed when the gift is built, so the steps look at it to notice a player
 * who was faster.
 */
#include "features/builder/StationLesson.h"

#include <algorithm>

#include "core/GameStateService.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "features/builder/BuilderHudScreen.h"
#include "features/builder/StationPopup.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/ResourcesCounter.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "ui/ExplainingPopup.h"

namespace game::builder {

namespace {

using Reports = TutorialEventsListener;

/// Asks for the popup that sums up the lesson in a few pictures.
struct ExplainSupply {};

void Report(Reports::TutorialStates step) {
  The<TutorialService>().EventsListener().TrackNewState(Reports::TutorialType::Supply_Tutorial, step);
}

// Null while another screen is active, so it also tells whether the stations have opened.
BuilderHudScreen* OpenScreen() {
  return dynamic_cast<BuilderHudScreen*>(The<UIController>().ScreenManager().ActiveScreen().Get());
}

StationPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<StationPopup>(); }

/// A player who had set off for the stations just before the lesson began can build the gift there by himself.
bool HasTakenGift() { return The<TutorialService>().WasTutorialCompleted(TutorialStateNew::BuilderTutorial); }

bool IsInHotel() { return The<GameStateService>().CurrentState() == GameStateType::Ingame; }

/// Whether a station that gives what this room lacks can be built right now.
bool CanBeHelped(const RoomUpgrader& room) {
  // One and the same station has to meet all the conditions. A matching station with a build under
  // way doesn't count, because nothing could be begun there.
  const HotelData& hotel = The<HotelData>();
  return std::ranges::any_of(The<BuilderConfig>().stations, [&](const SupplyStationConfig& station) {
    return station.hotelId == hotel.id && FindNextLevel(station, hotel) == NextLevel::Open &&
           FindStation(hotel, station.id).supplyStationState == SupplyStationState::None &&
           std::ranges::find(room.NeededRes, station.type) != room.NeededRes.end();
  });
}

// Takes the first fitting room in the order of `UpgradableObjects` and skips the objects that
// aren't rooms. Null means there is nothing to teach now, which also keeps `CanLaunch` false.
engine::Ref<RoomUpgrader> FindDarkRoom() {
  for (const auto& upgrader : The<GameSession>().Hotel->UpgradableObjects) {
    auto* room = dynamic_cast<RoomUpgrader*>(upgrader.Get());
    if (room && !room->SufficientResources && CanBeHelped(*room)) return *room;
  }
  return nullptr;
}

// The finger gets the button's position at the time of the call, so the button should have stopped
// moving by then.
void Suggest(TutorialStage& stage, engine::Node& button) {
  stage.Show({.roots = {button}, .fingerPoint = button.Position()});
}

/// Between two steps nothing can be touched, so that the player can't wander off.
void Hold(TutorialStage& stage) { stage.Show({.blockTouches = true}); }

// --- In the hotel ---

engine::Task<> ShowDarkRoom(TutorialStage& stage, engine::Ref<RoomUpgrader> room) {
  // The sign of the shortage goes off first and comes back half a second later, so that the player
  // sees it appear while the camera follows the room.
  room->SetResourcesLimitationVisibleState(false, true);
  // Were the lesson to end within that half second, the sign would stay hidden in a room that
  // still lacks something. The room itself may be gone by then, hence the check.
  stage.AtEnd([room] {
    if (room && !room->SufficientResources) room->SetResourcesLimitationVisibleState(true, true);
  });
  stage.Follow(room->GetNode());
  co_await engine::RealSeconds(0.5);
  if (room) room->SetResourcesLimitationVisibleState(true, false);
  co_await engine::RealSeconds(1.2);
  stage.ToMainCamera();
  co_await engine::RealSeconds(0.5);
}

/// False when the HUD shows no shortage, or the player has already taken the gift.
engine::Task<bool> LeadToStations(TutorialStage& stage) {
  // Searches from the open HUD on each call instead of keeping a pointer, because the HUD may
  // close during the waits. Null when the HUD, the counters or a shortage is missing.
  const auto findCounter = []() -> ResourceCounterHelper* {
    const auto* hud = HudScreen::FindOpen();
    const auto* counters = hud ? hud->TopPanel().GetNode().GetBelow<ResourcesCounter>() : nullptr;
    return counters ? counters->GetInsufficientCounter() : nullptr;
  };
  const double patience = engine::App::Get().time.now + 5;  // the counter may not show yet that something is lacking
  // Ends at whichever comes first: a counter that shows after 2 seconds lets the lesson go on at
  // once, while without one it waits the full 5. The next line finds out which it was.
  co_await engine::Until([=] { return findCounter() || engine::App::Get().time.now > patience; });
  if (!findCounter() || HasTakenGift()) co_return false;
  // Requested before the hint goes up and awaited after it, so that a quick tap isn't missed.
  const auto visit = stage.Next<BuilderVisit>();
  stage.ShowOnHud([findCounter](HudScreen&) -> TutorialUIInfo {
    // The counter may have gone since the check above; the hint is then left empty.
    if (!findCounter()) return {};
    engine::Node& counter = findCounter()->GetNode();
    TutorialUIInfo hint = PressHere(counter);
    hint.messageText = "Builder_tutorial_desc_2"_text;
    hint.messagePos = counter.ToWorld({-260, -330, 0});
    return hint;
  });
  co_await visit;
  Report(Reports::TutorialStates::Tap_Go);
  Hold(stage);
  co_return true;
}

/// Shows the summary once the light has gone on in the room.
engine::Task<> SumUp(TutorialStage& stage, engine::Ref<RoomUpgrader> room) {
  // Other popups are held back until the flights are over. They must be allowed again before the
  // summary is asked for, since that is a popup too.
  stage.SetPopupsAllowed(false);
  if (const auto zone = room ? room->activateZone : nullptr) {
    // Keeps the zone from taking money while the lesson waits for the summary and the player reads
    // it.
    zone->SetMoneySpendBlocked(true);
    stage.AtEnd([zone] {
      if (zone) zone->SetMoneySpendBlocked(false);
    });
  }
  const auto flights = The<GameSession>().Hotel->visualUnlockHandler;
  // Without a handler there is nothing to wait for, and the summary follows at once.
  co_await engine::Until([flights] { return !flights || !flights->HasTasks(); });
  stage.SetPopupsAllowed(true);
  // Asked for first and awaited last, so that the report goes out when the popup is requested and
  // not when it has been read.
  const auto isRead = Ask(ExplainSupply());
  Report(Reports::TutorialStates::Tutorial_PopUp_Shown);
  co_await isRead;
}

// --- Among the stations ---

engine::Task<> PointAtStation(TutorialStage& stage, engine::Ref<BuilderWorld> world, engine::Ref<SupplyStation> tower) {
  // Until the popup opens, only this station reacts. The normal path lifts the limit below; the
  // callback does it when the lesson ends before that, if the world still exists.
  world->LetOnlyAnswer(tower.Get());
  stage.AtEnd([world] {
    if (world) world->LetOnlyAnswer(nullptr);
  });
  co_await engine::RealSeconds(0.1);
  // The station stands in the world, but finger and mask belong to the interface, so the camera
  // converts the place. It is worked out once and doesn't follow a later camera movement.
  const engine::vec3 place = world->Camera().OnInterface(tower->GetNode().Position());
  stage.Show({.useFade = true, .fingerPoint = place, .maskPoint = place});
  co_await engine::Until([] { return OpenPopup() != nullptr; });
  world->LetOnlyAnswer(nullptr);
  Report(Reports::TutorialStates::Tap_On_Building_Bubble);
  Hold(stage);
}

/// False when the popup was closed before the player began to build.
engine::Task<bool> BuildAsGift(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson, Station station) {
  // The popup is open at this point because `PointAtStation` returns only after finding it.
  const engine::Ref<StationPopup> popup = OpenPopup();
  // Takes away the close button so that the player stays with the gift; it comes back when the
  // stage ends.
  popup->CloseButton().GetNode().SetActive(false);
  stage.AtEnd([popup] {
    if (popup) popup->CloseButton().GetNode().SetActive(true);
  });
  co_await engine::RealSeconds(0.5);  // until the popup has stopped moving
  Suggest(stage, popup->ActionButtonRoot());
  const auto hasBegun = [station] { return station.State() != SupplyStationState::None; };
  // A popup that vanishes ends the wait as well; otherwise the lesson would hang here. The line
  // below tells the two cases apart.
  co_await engine::Until([=] { return hasBegun() || !popup; });
  if (!hasBegun()) co_return false;
  Report(Reports::TutorialStates::Tap_Build);
  Hold(stage);
  // The gift is used up the moment the build begins, so the main part counts as done here and not
  // after the skip.
  lesson->SendMainPartCompleted();

  co_await engine::RealSeconds(0.3);
  // A build that takes no time is already over here. No skip button is suggested then, and the
  // wait below ends at once.
  if (popup && station.State() == SupplyStationState::InProgress) Suggest(stage, popup->SkipButtonRoot());
  co_await engine::Until([station] { return station.State() != SupplyStationState::InProgress; });
  Report(Reports::TutorialStates::Tap_Skip);
  Hold(stage);
  StopAsking<StationOffer>();
  // Raises the level when the build ran out by itself. If the popup has opened the station already
  // and its state is back at None, `Open` does nothing.
  station.Open();
  co_return true;
}

// The order matters: open popups are closed and new ones held back before the first step. Each
// early return leaves the rest to the stage's clean-up.
engine::Task<> Teach(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  The<UIController>().PopupManager().CloseAll();
  stage.SetPopupsAllowed(false);
  The<TutorialService>().EventsListener().ResetTutorial(Reports::TutorialType::Supply_Tutorial);
  Report(Reports::TutorialStates::Tutorial_Started);
  // Searched anew, because the room that triggered the lesson may have been helped in the
  // meantime.
  const engine::Ref<RoomUpgrader> room = FindDarkRoom();
  if (!room) co_return;
  Hold(stage);
  co_await ShowDarkRoom(stage, room);
  if (!co_await LeadToStations(stage)) co_return;
  co_await engine::Until([] { return IsInHotel() || OpenScreen(); });
  if (IsInHotel()) co_return;  // the stations couldn't be opened; the lesson comes another time

  const engine::Ref<BuilderWorld> world = engine::App::Get().scenes.FindAnywhere<BuilderWorld>();
  const engine::Ref<SupplyStation> tower = world->FindLacking(true);
  if (!tower || HasTakenGift()) co_return;
  const Station station = *tower->GetStation();
  // `FindAvailable` announces stations only after this tutorial is completed, so the lesson has to
  // announce its own station itself.
  The<GameEventSystem>().Emit(StationAvailableEvent{station.Config().hotelId, station.Config().id, station.Level()});
  co_await PointAtStation(stage, world, tower);
  if (!co_await BuildAsGift(stage, lesson, station)) co_return;
  co_await engine::RealSeconds(1);
  if (auto* screen = OpenScreen()) stage.Show(PressHere(screen->CloseButtonRoot()));
  // The state alone isn't enough: the summary should wait until the hotel's HUD is open again too.
  co_await engine::Until([] { return IsInHotel() && HudScreen::FindOpen(); });
  Report(Reports::TutorialStates::Map_Closed);
  stage.ClearScreen();
  co_await SumUp(stage, room);
}

}  // namespace

void StationLesson::Initialize() {
  if (!IsBuilderOn()) return;
  const auto check = [this] {
    if (CanLaunch()) SendTriggered();
  };
  // Checks once the resources of the session are known, then again on each change of the balance,
  // as a room may go short at either time.
  The<RoomResourcesManagementService>().OnInitedWithSession.Add({*this, check});
  const auto follow = [this, check](const IEvent& evt) {
    if (evt.As<OnResourcesBalanceUpdated>()) check();
    // The build inside the lesson sends this event too. While teaching, it is ignored, so that the
    // running lesson reaches its own end.
    if (!evt.As<BuilderSupplyUpdateEvent>() || IsTeaching()) return;
    // A player who has found the gift by himself needs no lesson.
    if (The<TutorialService>().WasTutorialCompleted(StateInfo().state)) SendFinished();
  };
  The<GameEventSystem>().Listener.Add({*this, follow});
}

bool StationLesson::CanLaunch() const { return IsBuilderOn() && FindDarkRoom(); }
engine::Task<> StationLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

// Looks at the hotels the player has, not just the open one. A build under way and one waiting to
// be opened both count; stations of hotels that `FindHotel` doesn't find are passed over.
bool StationLesson::IsFinished() const {
  if (!IsBuilderOn()) return false;
  return std::ranges::any_of(The<BuilderConfig>().stations, [](const SupplyStationConfig& config) {
    const auto hotel = The<GameData>().FindHotel(config.hotelId);
    return hotel && FindStation(*hotel, config.id).supplyStationState != SupplyStationState::None;
  });
}

void RegisterStationLesson() {
  RegisterLesson<StationLesson>(TutorialStateNew::BuilderTutorial);
  RegisterPopup<ExplainingPopup<ExplainSupply>>("BuilderTutorialPopup", "Popups/StationLesson");
}

}  // namespace game::builder
