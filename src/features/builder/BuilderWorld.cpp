#include "features/builder/BuilderWorld.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "features/builder/BuilderHudScreen.h"
#include "features/builder/StationPopup.h"
#include "hotel/GameSession.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/Feedback.h"

namespace game::builder {

namespace {

// seconds after a tap that has opened a finished station; a second tap in that time is taken for a double tap, and
// doesn't open the station's popup
constexpr double kQuickPair = 0.4;

/// Whether the hotel stands in the builder world. A seasonal one does while its event runs, and until the player has
/// seen that it is over.
bool IsThere(HotelId hotel) {
  const auto& special = The<SpecialHotelsService>();
  const GameData& game = The<GameData>();
  if (!special.Data().IsSpecialHotel(hotel)) return game.IsHotelUnlocked(hotel);
  return hotel == game.CurrentHotelId() || hotel == special.CurrentActiveSpecialHotel() ||
         hotel == special.SavedPendingEndedHotel() || hotel == special.FindHotelToStart();
}

}  // namespace

void BuilderWorld::Describe(engine::Fields<BuilderWorld>& fields) {
  using T = BuilderWorld;
  fields.Add<&T::_hotels>("hotels").Add<&T::_nextHotel>("nextHotel").Add<&T::_camera>("camera");
  fields.Add<&T::_indicatorPrefab>("indicatorPrefab").Add<&T::_indicatorsIcons>("indicatorsIcons");
  fields.Add<&T::_distance>("distance");
}

// --- Coming and going ---

engine::Task<> OpenBuilder(GameSession& hotel, BuilderVisit visit) {
  const auto prepare = [visit](WorldAbove& world) { dynamic_cast<BuilderWorld&>(world).Prepare(visit); };
  return OpenWorld(hotel, "Builder", prepare, ScreenType::BuilderLoader);
}

void BuilderWorld::Begin() {
  PlaceHotels();
  _chosen = std::max(0, IndexOf(_visit.hotel == HotelId::None ? Session().hotel : _visit.hotel));
  Wake(*_open[_chosen]);
  WakeOthers().Detach();
  _camera->Initialize([this](MapClickableItem& item) { OnTap(item); });
  _camera->GlideTo(_chosen, 0);
  _camera->OnNewIslandOnFocus.Add(this, &BuilderWorld::OnFocus);
  The<GameEventSystem>().Listener.Add(this, &BuilderWorld::OnEvent);

  const auto screen = std::make_shared<BuilderHudScreen::BuilderScreenData>();
  screen->builder = *this;
  ShowScreen(ScreenType::BuilderHud, screen).Detach();

  if (The<TutorialService>().IsPlayerHeld()) return;  // the lesson shows what to do here
  The<SpecialHotelsService>().OnEventEnded.Add(this, &BuilderWorld::ShowSeasonEnd);
  if (The<SpecialHotelsService>().SavedPendingEndedHotel() != HotelId::None) return ShowSeasonEnd();
  const HotelId newest = FindNewHotel(), ofSeason = The<SpecialHotelsService>().FindHotelToStart();
  if (newest == CurrentChosenHotel()) SetLocationUnlockShown(newest);
  if (const SupplyStation* tower = FindLacking()) {
    ShowLacking(*tower);  // the player came for that; new hotels are shown at his next visit
  } else if (newest != CurrentChosenHotel() && Find(newest)) {
    Reveal(newest).Detach();
  } else if (Find(ofSeason) && !GetLocationUnlockShown(ofSeason)) {
    Reveal(ofSeason).Detach();  // nothing else tells the player that a seasonal hotel has come
  }
}

void BuilderWorld::End() {
  if (_camera) _camera->Deinitialize();
  if (auto* events = ServiceLocator<GameEventSystem>::Get()) events->Listener.Remove(this, &BuilderWorld::OnEvent);
}

void BuilderWorld::PlaceHotels() {
  std::vector<float> stops;
  const auto take = [&](engine::Node& node) {
    node.SetLocalPosition({static_cast<float>(stops.size()) * _distance, 0, 0});
    stops.push_back(node.Position().x);
  };
  for (const auto& site : _hotels) {
    if (!IsThere(site->hotel)) continue;
    take(site->GetNode());
    _open.push_back(site);
  }
  if (_open.empty()) throw std::runtime_error("no hotel is open");
  PlaceNextHotel();
  if (_nextHotel->IsActiveSelf()) take(*_nextHotel);
  _camera->SetStops(std::move(stops));
}

void BuilderWorld::Wake(HotelSite& site) {
  const auto indicator = engine::App::Get().assets.ReadPrefab(_indicatorPrefab.Key());
  site.GetNode().SetActive(true);
  site.Initialize(*indicator, _indicatorsIcons);
}

/// Wakes one hotel a frame: all at once, the game would stand still for a moment.
engine::Task<> BuilderWorld::WakeOthers() {
  for (const auto sites = _open; const auto& site : sites) {
    if (site->GetNode().IsActiveSelf()) continue;
    co_await engine::NextUpdate();
    Wake(*site);
  }
}

/// Seasonal hotels are left out: they come by date, not as the next one to unlock.
void BuilderWorld::PlaceNextHotel() {
  const auto& special = The<SpecialHotelsService>().Data();
  const auto next = std::ranges::find_if(_hotels, [&](const auto& site) {
    return !The<GameData>().IsHotelUnlocked(site->hotel) && !special.IsSpecialHotel(site->hotel);
  });
  _nextHotel->SetActive(next != _hotels.end());
  if (next == _hotels.end()) return;
  const auto* info = The<HotelsData>().GetHotelInfo((*next)->hotel);
  if (auto* name = _nextHotel->GetBelow<LocalizedText>(true); name && info) name->SetValue(info->description);
}

// --- The chosen hotel ---

int BuilderWorld::IndexOf(HotelId hotel) const {
  const auto found = std::ranges::find_if(_open, [hotel](const auto& site) { return site->hotel == hotel; });
  return found == _open.end() ? -1 : static_cast<int>(found - _open.begin());
}

HotelSite* BuilderWorld::Find(HotelId hotel) const {
  const int index = IndexOf(hotel);
  return index < 0 ? nullptr : _open[index].Get();
}

bool BuilderWorld::HasNeighbour(int step) const { return _chosen + step >= 0 && _chosen + step < std::ssize(_open); }

void BuilderWorld::Choose(int step) {
  if (HasNeighbour(step) && !_isAsking) _camera->GlideTo(_chosen + step, 0.3f);
}

MapClickableItem* BuilderWorld::LookAt(HotelId hotel) {
  HotelSite* site = Find(hotel);
  if (site) _camera->GlideTo(IndexOf(hotel), 0.85f);
  return site;
}

/// While the camera is over the clouds beyond the last hotel, that hotel stays chosen.
void BuilderWorld::OnFocus(int stop) {
  const int hotel = std::min(stop, static_cast<int>(_open.size()) - 1);
  if (std::exchange(_chosen, hotel) == hotel) return;
  OnHotelChosen.Raise(CurrentChosenHotel());
}

void BuilderWorld::OnStatsChanged() {
  for (const auto& site : _open) {
    if (site->GetNode().IsActiveSelf()) site->UpdateIndicator(_indicatorsIcons);
  }
}

// --- What the player touches ---

void BuilderWorld::OnTap(MapClickableItem& item) {
  if (!CanAnswer(item)) return;
  if (const auto* site = dynamic_cast<const HotelSite*>(&item)) {
    PlaySound(SoundType::button);
    ShowHotel(site->hotel).Detach();
  } else if (auto* tapped = dynamic_cast<SupplyStation*>(&item); tapped && tapped->GetStation()) {
    const Station station = *tapped->GetStation();
    const double now = engine::App::Get().time.realNow;
    if (station.State() == SupplyStationState::BuildingComplete) {
      station.Open();
      _openedAt = now;
    } else if (now > _openedAt + kQuickPair) {
      PlaySound(SoundType::button);
      ShowStation(station).Detach();
    }
  }
}

engine::Task<> BuilderWorld::ShowHotel(HotelId hotel, bool comesByItself) {
  _isAsking = true;
  _camera->GlideTo(IndexOf(hotel), 0.3f);  // the camera may still be gliding past this hotel
  _camera->ShowInUpperPart(Find(hotel)->GetNode());
  if (The<SpecialHotelsService>().Data().IsSpecialHotel(hotel)) {
    co_await ShowSpecialHotel(comesByItself);
  } else {
    co_await ShowStats(hotel);
  }
  _camera->ShowAll();
  _isAsking = false;
}

void BuilderWorld::ShowSeasonEnd() {
  const HotelId ended = The<SpecialHotelsService>().SavedPendingEndedHotel();
  if (!_isAsking && Find(ended)) ShowHotel(ended, true).Detach();
}

engine::Task<> BuilderWorld::ShowStation(Station station) {
  _isAsking = true;
  _camera->GlideTo(IndexOf(station.Config().hotelId), 0.3f);
  if (const SupplyStation* tower = Find(station.Config().hotelId)->Find(station.Config().id)) {
    _camera->ShowInUpperPart(tower->GetNode());
  }
  co_await Ask(StationOffer{station.Config().id}, Opening::InsteadOf);
  _camera->ShowAll();
  _isAsking = false;
}

void BuilderWorld::OnEvent(const IEvent& evt) {
  const auto* update = evt.As<BuilderSupplyUpdateEvent>();
  HotelSite* site = update ? Find(update->hotel) : nullptr;
  if (!site) return;
  site->UpdateStations();
  OnSupplyUpdate.Raise();
  SupplyStation* station = site->Find(update->station);
  if (station && update->state == SupplyStationState::None) station->Celebrate();
}

SupplyStation* BuilderWorld::FindLacking(bool canBeBuilt) const {
  for (const auto& tower : _open[_chosen]->Stations()) {
    const auto& station = tower->GetStation();
    if (!station || !Contains(_visit.lacking, tower->type)) continue;
    const bool isResting = station->State() == SupplyStationState::None;
    const bool isForSale = isResting && station->Next() == NextLevel::Open;
    if (canBeBuilt ? isForSale : !isResting || station->Next() != NextLevel::None) return tower.Get();
  }
  return nullptr;
}

/// A player who was sent here for water or electricity sees at once where to get more.
void BuilderWorld::ShowLacking(const SupplyStation& tower) {
  if (tower.GetStation()->State() == SupplyStationState::BuildingComplete) return;
  ShowStation(*tower.GetStation()).Detach();
}

// --- A new hotel ---

engine::Task<> BuilderWorld::Reveal(HotelId hotel) {
  SetTouches(false);
  co_await engine::RealSeconds(0.6);
  _camera->GlideTo(IndexOf(hotel), 0.85f);
  PlaySound(SoundType::appear_room);
  co_await engine::RealSeconds(1.2);
  SetLocationUnlockShown(hotel);
  if (hotel == HotelId::Hotel_2) co_await engine::RealSeconds(0.3);
  SetTouches(true);
  // the player's first journey to another hotel starts by itself
  if (hotel == HotelId::Hotel_2) CloseMap(hotel, false);
}

}  // namespace game::builder
