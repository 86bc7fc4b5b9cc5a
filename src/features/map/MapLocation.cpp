/*
 * Runs the world map: prepares the islands, answers taps, sends the ferry and the camera, and
 * reveals a new hotel. `Begin` connects the camera, the islands, the season and the screen; `End`
 * takes back the camera setup and the subscription to the season's end. A tap passes through
 * `OnIndicatorClick` to `ShowHotel` or `ShowSeason`. Both hold `_isAsking` until their dialogue is
 * over, which keeps the end of a season from opening another on top.
 */
#include "features/map/MapLocation.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "features/map/MapScreen.h"
#include "hotel/EventHotelUnlockHandler.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/Feedback.h"
#include "ui/Popup.h"

namespace game::map {

void MapLocation::Describe(engine::Fields<MapLocation>& fields) {
  using T = MapLocation;
  fields.Add<&T::_islands>("islands").Add<&T::_eventIsland>("eventIsland");
  fields.Add<&T::_indicatorsIcons>("indicatorsIcons").Add<&T::_mapCamera>("mapCamera");
  fields.Add<&T::_indicatorPrefab>("indicatorPrefab").Add<&T::_ferry>("ferry");
}

// --- Coming and going ---

engine::Task<> OpenMap(GameSession& hotel) { return OpenWorld(hotel, "GlobalMap"); }

void MapLocation::Begin() {
  _mapCamera->Initialize([this](MapClickableItem& item) { OnIndicatorClick(item); });
  const auto indicator = engine::App::Get().assets.ReadPrefab(_indicatorPrefab.Key());
  for (const auto& island : _islands) {
    // Comes before `AddIndicator` and `UpdateIndicators`: it sets the icons and the unlocked state
    // that a refresh relies on.
    island->Initialize(_indicatorsIcons);
    island->AddIndicator(*indicator);
  }
  // Fills the signs at once; the timer of the islands would first do so after 3 seconds.
  UpdateIndicators();
  auto& special = The<SpecialHotelsService>();
  _eventIsland->Initialize();
  if (const auto& season = Session().Hotel->eventHotelUnlockHandler) {
    season->OnUnlocked.Add({*this, [this] { _eventIsland->Initialize(); }});
  }

  const auto screen = std::make_shared<MapScreen::MapScreenData>();
  // Holds a reference that is checked instead of a bare `this`, so closing the screen after the
  // map is gone does nothing.
  screen->onClose = [self = engine::Ref(*this)] {
    if (self) self->Close();
  };
  ShowScreen(ScreenType::Map, screen).Detach();
  special.OnEventEnded.Add(this, &MapLocation::ShowSpecialHotelEnd);

  if (const MapIsland* home = GetIslandById(Session().hotel)) _mapCamera->GlideTo(home->GetNode());
  const bool isTaught = The<TutorialService>().CurrentTutorialState() == TutorialStateNew::PrestigeUpgrade;
  // A new hotel goes before the end of a season, and one visit starts at most one of them here.
  // During the prestige step of the tutorial the reveal is held back, but a pending season end can
  // still be shown.
  if (MapIsland* island = GetIslandById(FindNewHotel()); island && !isTaught) {
    Reveal(*island);
  } else if (special.SavedPendingEndedHotel() != HotelId::None) {
    ShowSpecialHotelEnd();
  }
}

void MapLocation::End() {
  _mapCamera->Deinitialize();
  // Fetched with a null check, so `End` also works when the service isn't registered.
  if (auto* special = ServiceLocator<SpecialHotelsService>::Get()) {
    special->OnEventEnded.Remove(this, &MapLocation::ShowSpecialHotelEnd);
  }
}

void MapLocation::OnTravel(HotelId hotel) {
  const MapIsland* island = GetIslandById(hotel);
  if (!island || !_ferry) return;
  // The berth is derived from the sign's place: a sign at (5, 2, 3) gives (5, 1.6, 2).
  const engine::vec3 quay = island->IndicatorRoot().Position() + engine::vec3(0, -0.4f, -1);
  // The cross product with the up axis ignores the difference in height, so the ferry stays level
  // even when the quay lies higher or lower.
  _ferry->SetForward(glm::cross(quay - _ferry->Position(), engine::kUp));  // the bow of the model points to its right
  engine::MoveTo(*_ferry, quay, 1.2f).With(engine::Ease::InOutSine);
}

// --- Hotels ---

void MapLocation::UpdateIndicators() {
  for (const auto& island : _islands) island->UpdateIndicator();
}

MapIsland* MapLocation::GetIslandById(HotelId hotel) const {
  const auto found = std::ranges::find_if(_islands, [hotel](const auto& island) { return island->hotelType == hotel; });
  return found == _islands.end() ? nullptr : found->Get();
}

MapClickableItem* MapLocation::LookAt(HotelId hotel) {
  MapIsland* island = GetIslandById(hotel);
  if (island) _mapCamera->GlideTo(island->GetNode());
  return island;
}

void MapLocation::OnIndicatorClick(MapClickableItem& item) {
  if (!CanAnswer(item)) return;
  // The type of the item decides: anything that isn't a `MapIsland` is taken for the island of the
  // season.
  if (const auto* island = dynamic_cast<const MapIsland*>(&item)) {
    if (!island->IsUnlocked()) return PlaySound(SoundType::purchase_inability);
    PlaySound(SoundType::button);
    ShowHotel(island->hotelType).Detach();
  } else {
    PlaySound(SoundType::button);
    ShowSeason(false).Detach();
  }
}

engine::Task<> MapLocation::ShowHotel(HotelId hotel) {
  _isAsking = true;
  if (const MapIsland* island = GetIslandById(hotel)) _mapCamera->ShowInUpperPart(island->GetNode());
  co_await ShowStats(hotel);
  _isAsking = false;
  _mapCamera->GlideBack();
}

engine::Task<> MapLocation::ShowSeason(bool comesByItself) {
  _isAsking = true;
  co_await ShowSpecialHotel(comesByItself);
  _isAsking = false;
  // The season's state may have changed while the dialogue was open, so the island is drawn anew.
  _eventIsland->Initialize();
}

void MapLocation::ShowSpecialHotelEnd() {
  // An end that arrives during another dialogue isn't queued here. `Begin` looks for a pending one
  // the next time the map opens.
  if (!_isAsking) ShowSeason(true).Detach();
}

// --- A new hotel ---

void MapLocation::Reveal(MapIsland& island) {
  // Touches stay off until `EndReveal`, which turns them on again on both of its paths. The zoom
  // starts at 1.2 s and the clouds open at 2.2 s, so the camera has a second's head start.
  SetTouches(false);
  island.ShowHotelUnlock([this, hotel = island.hotelType] { EndReveal(hotel); }, 2.2f);
  engine::CallAfter(*this, 1.2f, [this, target = engine::Ref(island.IndicatorRoot())] {
    _mapCamera->ZoomCameraToTarget(*target, -4);
  });
}

void MapLocation::EndReveal(HotelId hotel) {
  SetLocationUnlockShown(hotel);
  if (hotel == HotelId::Hotel_2) {  // the player travels to the second hotel at once
    // This path returns before the reset below, whose callback would otherwise turn touches on, so
    // it has to do that itself.
    SetTouches(true);
    return CloseMap(hotel, true, [this] { _mapCamera->ResetCamera(true); });
  }
  // Touches come back only after the camera has returned, so a drag can't interfere with its way
  // back.
  _mapCamera->ResetCamera(false, [this] { SetTouches(true); });
}

}  // namespace game::map
