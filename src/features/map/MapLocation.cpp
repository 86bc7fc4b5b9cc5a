#include "features/map/MapLocation.h"

#include <algorithm>

#include "core/GameStateService.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "features/map/MapScreen.h"
#include "hotel/CustomSceneManager.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelStats.h"
#include "hotel/HotelsController.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/Feedback.h"
#include "ui/Input2DListener.h"
#include "ui/Popup.h"

namespace game::map {

namespace {

constexpr const char* kScene = "GlobalMap";

Saved<int> ShownKey(HotelId hotel) {
  return Saved<int>("GetLocationUnlockShown_" + std::to_string(static_cast<int>(hotel)));
}

PopupManager& Popups() { return The<UIController>().PopupManager(); }

/// The hotel below is what the player sees again.
void ReturnToHotel(GameSession& hotel) {
  The<ReactiveData>().IsMapOpened.SetValue(false);
  The<GameStateService>().SetState(GameStateType::Ingame);
  hotel.ShowHud();
  The<ReactiveData>().OnUIShow.Notify();
  if (engine::App::Get().scenes.Find(kScene)) The<CustomSceneManager>().UnloadScene(kScene).Detach();
}

}  // namespace

void MapLocation::Describe(engine::Fields<MapLocation>& fields) {
  using T = MapLocation;
  fields.Add<&T::_islands>("islands").Add<&T::_eventIsland>("eventIsland");
  fields.Add<&T::_indicatorsIcons>("indicatorsIcons").Add<&T::_mapCamera>("mapCamera");
  fields.Add<&T::_indicatorPrefab>("indicatorPrefab").Add<&T::_ferry>("ferry");
}

// --- Coming ---

engine::Task<> OpenMap(GameSession& hotel) {
  const auto isShowRunning = [] {
    return The<GameEventsService>().CurrentEventType() == GameEventType::UnlockZoneShow;
  };
  if (isShowRunning()) co_await engine::Until([isShowRunning] { return !isShowRunning(); });  // it holds the touches
  if (The<GameStateService>().CurrentState() != GameStateType::Ingame) co_return;
  Popups().CloseAll();
  The<GameStateService>().SetState(GameStateType::Map);
  The<ReactiveData>().IsMapOpened.SetValue(true);
  try {
    const auto scene = co_await The<CustomSceneManager>().LoadSceneAsync(kScene, engine::SceneMode::Additive);
    auto* map = scene->Find<MapLocation>();
    if (!map) throw std::runtime_error("there is no map in its scene");
    map->Initialize(hotel);
  } catch (const std::exception& error) {
    engine::LogError("The map can't be opened: {}", error.what());
    auto* map = engine::App::Get().scenes.FindAnywhere<MapLocation>();
    map ? map->Close() : ReturnToHotel(hotel);
  }
}

void MapLocation::Initialize(GameSession& session) {
  _session = session;
  _isOpen = true;
  session.Hotel->worldCamera->GetNode().SetActive(false);
  _mapCamera->Initialize([this](MapClickableItem& item) { OnIndicatorClick(item); });
  const auto indicator = engine::App::Get().assets.ReadPrefab(_indicatorPrefab.Key());
  for (const auto& island : _islands) {
    island->Initialize(_indicatorsIcons);
    island->AddIndicator(*indicator);
  }
  UpdateIndicators();
  auto& special = The<SpecialHotelsService>();
  _eventIsland->Initialize();

  const auto screen = std::make_shared<MapScreen::MapScreenData>();
  screen->onClose = [self = engine::Ref(*this)] {
    if (self) self->Close();
  };
  The<UIController>().ScreenManager().Show(ScreenType::Map, [screen](ScreenBase& made) { made.Initialize(screen); });
  Popups().CloseAll();
  Popups().SetPopupCreationAllowed(false);
  special.OnEventEnded.Add(this, &MapLocation::ShowSpecialHotelEnd);

  if (const MapIsland* home = GetIslandById(session.hotel)) _mapCamera->GlideTo(home->GetNode());
  if (MapIsland* island = FindNewHotel()) {
    Reveal(*island);
  } else if (special.SavedPendingEndedHotel() != HotelId::None) {
    ShowSpecialHotelEnd();
  }
}

// --- Going ---

/// What the map has changed outside of its scene.
void MapLocation::Deinitialize() {
  if (!std::exchange(_isOpen, false)) return;
  SetTouches(true);
  if (ServiceLocator<UIController>::IsRegistered()) Popups().SetPopupCreationAllowed(true);
  _mapCamera->Deinitialize();
  if (auto* special = ServiceLocator<SpecialHotelsService>::Get()) {
    special->OnEventEnded.Remove(this, &MapLocation::ShowSpecialHotelEnd);
  }
}

void MapLocation::Close() {
  Deinitialize();
  _session->Hotel->worldCamera->GetNode().SetActive(true);
  Popups().CloseAll();
  ReturnToHotel(*_session);
}

void MapLocation::CloseMap(HotelId nextHotel, bool needReload, std::function<void()> declineSwitchAction) {
  const auto go = [this, nextHotel, needReload, declineSwitchAction](bool isHere) {
    if (!isHere) {
      if (declineSwitchAction) declineSwitchAction();
      return;
    }
    if (nextHotel == _session->hotel && !needReload) return Close();
    The<ReactiveData>().IsMapOpened.SetValue(false);
    The<GameStateService>().SetState(GameStateType::Loading);  // nobody shall use the moment before the loading begins
    SailTo(nextHotel);
    The<HotelsController>().LoadHotel(nextHotel).Detach();  // the map goes with all other scenes
  };
  const engine::Handler<bool> answer(*this, go);
  The<HotelsController>().TryLoadHotel(nextHotel, [answer](bool isHere) { answer(isHere); });
}

void MapLocation::SailTo(HotelId hotel) {
  const MapIsland* island = GetIslandById(hotel);
  if (!island || !_ferry) return;
  const engine::vec3 quay = island->IndicatorRoot().Position() + engine::vec3(0, -0.4f, -1);
  _ferry->SetForward(glm::cross(quay - _ferry->Position(), engine::kUp));  // it heads for its right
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

void MapLocation::OnIndicatorClick(MapClickableItem& item) {
  if (_isAsking) return;
  if (const auto* island = dynamic_cast<const MapIsland*>(&item)) {
    if (!island->IsInteractionEnabled()) return;
    if (!island->IsUnlocked()) return PlaySound(SoundType::purchase_inability);
    PlaySound(SoundType::button);
    ShowHotel(island->hotelType).Detach();
  } else {
    PlaySound(SoundType::button);
    ShowSpecialHotel().Detach();
  }
}

engine::Task<> MapLocation::ShowHotel(HotelId hotel) {
  _isAsking = true;
  if (const MapIsland* island = GetIslandById(hotel)) _mapCamera->ShowInUpperPart(island->GetNode());
  const auto update = [self = engine::Ref(*this)] {
    if (self) self->UpdateIndicators();
  };
  bool isOffered = false;
  do {
    const auto next = co_await Ask(HotelStats{hotel, update}, Opening::InsteadOf);
    isOffered = next == HotelStats::Answer::Prestige;
    if (next == HotelStats::Answer::Travel) CloseMap(hotel, false);
    if (isOffered && co_await OfferPrestige(hotel)) {
      CloseMap(hotel, true);
      isOffered = false;
    }
  } while (isOffered);
  _isAsking = false;
  _mapCamera->GlideBack();
}

engine::Task<> MapLocation::ShowSpecialHotel() {
  _isAsking = true;
  const HotelId hotel = co_await Ask(SpecialHotelVisit{}, Opening::InsteadOf);
  _isAsking = false;
  _eventIsland->Initialize();
  if (hotel != HotelId::None) CloseMap(hotel, false);
}

void MapLocation::ShowSpecialHotelEnd() {
  if (!_isAsking) ShowSpecialHotel().Detach();
}

// --- A new hotel ---

bool MapLocation::GetLocationUnlockShown(HotelId hotel) { return ShownKey(hotel).Get() == 1; }
void MapLocation::SetLocationUnlockShown(HotelId hotel) { ShownKey(hotel).Set(1); }

MapIsland* MapLocation::FindNewHotel() const {
  const GameData& game = The<GameData>();
  const bool wasTaught = The<TutorialService>().WasTutorialCompleted(TutorialStateNew::SecondHotelShow);
  if (wasTaught && HotelsController::WasNewHotelVisited()) SetLocationUnlockShown(HotelId::Hotel_2);
  const HotelId newest = game.GetUnlockedHotels().back();
  const bool isNew = !GetLocationUnlockShown(newest) && game.GetHotelLevel(newest, false) == 0;
  return isNew && newest != game.CurrentHotelId() ? GetIslandById(newest) : nullptr;
}

void MapLocation::Reveal(MapIsland& island) {
  SetTouches(false);
  island.ShowHotelUnlock([this, hotel = island.hotelType] { EndReveal(hotel); }, 2.2f);
  engine::CallAfter(*this, 1.2f, [this, target = engine::Ref(island.IndicatorRoot())] {
    _mapCamera->ZoomCameraToTarget(*target, -4);
  });
}

void MapLocation::EndReveal(HotelId hotel) {
  SetLocationUnlockShown(hotel);
  if (hotel == HotelId::Hotel_2) {  // the first journey is made at once
    SetTouches(true);
    return CloseMap(hotel, true, [this] { _mapCamera->ResetCamera(true); });
  }
  _mapCamera->ResetCamera(false, [this] { SetTouches(true); });
}

void MapLocation::SetTouches(bool areFree) {
  if (_areTouchesBlocked == !areFree || !ServiceLocator<UIController>::IsRegistered()) return;
  _areTouchesBlocked = !areFree;
  The<UIController>().SetAllTouchState(areFree);
  The<UIController>().InputManager().SetTouchesBlocked(!areFree);
}

}  // namespace game::map
