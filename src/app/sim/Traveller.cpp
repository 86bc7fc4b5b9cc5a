/*
 * Wraps another mind so that the player also travels between hotels and visits stations. Each
 * search for a button first updates the goal; a goal other than the present hotel, or a station
 * worth a trip, sends him up by a HUD button, while the elevator serves only for a goal elsewhere.
 * Above the hotels the wrapped mind isn't asked: lessons, popups and taps on the map or builder
 * world decide until he is back.
 */
#include "app/sim/Traveller.h"

#include <algorithm>

#include "app/sim/OnScreen.h"
#include "app/sim/Stations.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "features/builder/BuilderButton.h"
#include "features/builder/BuilderWorld.h"
#include "features/map/MapLocation.h"
#include "features/map/MapScreen.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/worlds/MapIndicator.h"
#include "ui/PopupManager.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;
using game::HotelId;
using game::The;

namespace {

std::optional<vec2> PixelOfThing(const Camera& camera, const Node& thing) {
  const Renderer& screen = App::Get().renderer;
  // Scales the viewport's 0 to 1 to pixels: (0.5, 0.25) on a screen of 1000 by 800 gives (500,
  // 200).
  return vec2(camera.WorldToViewport(thing.Position())) * vec2(screen.Width(), screen.Height());
}

/// None while the button is still growing.
template <class T>
std::optional<vec2> FindHudButton() {
  const auto* button = FindOnScreen<T>();
  return button && button->GetNode().LocalScale().x > 0.9f ? std::optional(PixelOf(button->GetNode())) : std::nullopt;
}

std::optional<vec2> FindWayUp() {
  const auto map = FindHudButton<game::map::MapButton>();
  return map ? map : FindHudButton<game::builder::BuilderButton>();
}

bool AreStationsWaiting() { return std::ranges::any_of(UsefulStations(), IsWorthATrip); }

}  // namespace

// The result refers to this object, which must outlive it. Both functions hold their own copy of
// the mind, taken before its members are replaced; by reference they would end up calling
// themselves.
Mind Traveller::Guide(Mind usual) {
  const auto chooseChore = [this, usual](vec3 from, const std::vector<vec3>& butNotAt) {
    const auto elevator = FindElevator(butNotAt);
    return elevator ? elevator : usual.chooseChore(from, butNotAt);
  };
  const auto findButton = [this, usual]() -> std::optional<vec2> {
    ChooseGoal();
    if (IsAboveHotels()) return FindButtonAbove();
    const auto button = usual.findButton();
    return button || !WantsUp() ? button : FindWayUp();
  };
  usual.chooseChore = chooseChore;
  usual.findButton = findButton;
  return usual;
}

// --- Where to ---

void Traveller::ChooseGoal() {
  const double now = App::Get().time.now;
  const auto& game = The<game::GameData>();
  // The stay is timed from the step in which the current hotel is seen to change, which includes
  // the first call if a hotel is current by then.
  if (std::exchange(_here, game.CurrentHotelId()) != game.CurrentHotelId()) _arrival = now;
  _goal = _here;
  // With a stay of 0 this doesn't hold him back, so a new hotel becomes the goal at once.
  if (now < _arrival + _stay) return;
  const HotelId next = The<game::HotelsData>().GetSubsequentHotel(_here);
  if (game.IsHotelUnlocked(next) && game::IsNewHotel(next)) {
    _goal = next;
  } else if (_stay > 0) {
    const auto& open = game.GetUnlockedHotels();
    const auto place = std::ranges::find(open, _here);
    // Goes round the open hotels in their listed order: with three of them, the third leads to the
    // first. With a single one the goal stays where he is, so no trip begins.
    _goal = place == open.end() || place + 1 == open.end() ? open.front() : *(place + 1);
  }
}

bool Traveller::WantsUp() const { return _goal != _here || AreStationsWaiting(); }

/// The elevator: the only way up as long as the HUD has no button for that.
std::optional<Chore> Traveller::FindElevator(const std::vector<vec3>& butNotAt) const {
  const auto* session = game::ServiceLocator<game::GameSession>::Get();
  if (_goal == _here || !session || !session->Hotel || FindWayUp()) return std::nullopt;
  const auto* elevator = session->Hotel->GetNode().GetBelow<game::Elevator>();
  if (!elevator || !elevator->zone || !elevator->zone->GetNode().IsActive()) return std::nullopt;
  const vec3 place = elevator->zone->GetNode().Position();
  if (std::ranges::any_of(butNotAt, [&](vec3 other) { return distance(place, other) < 0.5f; })) return std::nullopt;
  // The chore lasts until he has left for the worlds above, not just until he reaches the zone.
  return Chore{place, [] { return !IsAboveHotels(); }};
}

// --- In the worlds above ---

std::optional<vec2> Traveller::FindButtonAbove() const {
  // A lesson comes before a popup, and a popup before the world beneath it. The screen is closed
  // only when there is nothing to tap and no reason left to be up here.
  if (const auto lesson = FindLessonButton()) return lesson;
  if (const game::PopupBase* popup = OpenPopup()) return FindAnswer(*popup);
  if (const auto tap = FindTap()) return tap;
  const auto screen = The<game::UIController>().ScreenManager().ActiveScreen();
  return screen && !WantsUp() ? PixelOfButton(screen->GetNode(), "TopPanel/Close") : std::nullopt;
}

std::optional<vec2> Traveller::FindTap() const {
  const auto& scenes = App::Get().scenes;
  if (const auto* map = scenes.FindAnywhere<game::map::MapLocation>()) {
    const auto* island = _goal == _here ? nullptr : map->GetIslandById(_goal);
    return island ? PixelOfThing(*map->Camera().mapCamera, island->GetNode()) : std::nullopt;
  }
  const auto screen = The<game::UIController>().ScreenManager().ActiveScreen();
  if (!screen || screen->ScreenType() != game::ScreenType::BuilderHud) return std::nullopt;
  const auto* world = scenes.FindAnywhere<game::builder::BuilderWorld>();
  if (!world) return std::nullopt;
  const Camera& camera = *world->Camera().mapCamera;
  const auto useful = UsefulStations();
  const auto station = std::ranges::find_if(useful, IsWorthATrip);
  // A station worth a trip belongs to the present hotel, so it is dealt with before he travels on.
  const HotelId wanted = station != useful.end() ? _here : _goal;
  const auto& hotels = world->Hotels();
  const auto seen = std::ranges::find(hotels, world->CurrentChosenHotel(), &game::builder::HotelSite::hotel);
  const auto site = std::ranges::find(hotels, wanted, &game::builder::HotelSite::hotel);
  if (site == hotels.end()) return std::nullopt;
  // Compares positions in the list: with the first hotel chosen and the third wanted, it presses
  // Next in successive steps until both match, and only then taps on the station or hotel.
  if (site != seen) return PixelOfButton(screen->GetNode(), site > seen ? "Next" : "Previous");
  if (station != useful.end()) return PixelOfThing(camera, (*site)->Find(station->Config().id)->GetNode());
  return _goal == _here ? std::nullopt : PixelOfThing(camera, (*site)->GetNode());
}

std::optional<vec2> Traveller::FindAnswer(const game::PopupBase& popup) const {
  const Node& node = popup.GetNode();
  std::optional<vec2> answer;
  if (popup.PopupType() == game::PopupType::HotelStatsPopup && _goal != _here) {
    answer = PixelOfButton(node, "Card/Content/Buttons/Travel");
  } else if (popup.PopupType() == game::PopupType::UpgradeStationPopup && AreStationsWaiting()) {
    answer = PixelOfButton(node, "Card/Content/Offer/Build");
  }
  // Closes popups that don't serve the goal, and also those whose wanted button gave no place to
  // press. Without this close button the general search for a popup's button decides.
  if (!answer) answer = PixelOfButton(node, "Card/CloseButton");
  return answer ? answer : FindPopupButton();
}

}  // namespace sim
