/*
 * Runs a guest room through its states: free, reserved, busy, dirty and being cleaned.
 * `State_OnChangeState` turns the changes into lights, signs, events and a saved value. A dirty
 * room marks the cleaning zones of its furniture, and `WatchCleaning` frees it when they are all
 * ready, whoever cleaned them. `Initialize` has to come first, as it fetches the session and
 * subscribes to the state; the saved state follows when the hotel reports that it is initialized.
 */
#include "hotel/rooms/Apartment.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Furniture.h"
#include "hotel/staff/CleaningManager.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "ui/Feedback.h"

namespace game {

void Apartment::Describe(engine::Fields<Apartment>& fields) {
  fields.Inherit<Room>()
      .Add<&Apartment::bedEnterPosition>("bedEnterPosition")
      .Add<&Apartment::LightOff>("LightOff")
      .Add<&Apartment::cleaningSign>("cleaningSign")
      .Add<&Apartment::fxClean>("fxClean")
      .Add<&Apartment::sleepVfxRoot>("sleepVfxRoot")
      .Add<&Apartment::fadeRoot>("fadeRoot");
}

namespace {

// Scene references may be unset; a missing node is passed over.
void SetActive(const engine::Ref<engine::Node>& node, bool isActive) {
  if (node) node->SetActive(isActive);
}

void SetActive(const std::vector<engine::Ref<engine::Node>>& nodes, bool isActive) {
  for (const auto& node : nodes) SetActive(node, isActive);
}

}  // namespace

void Apartment::OnEnabled() {
  if (roomUpgrader) roomUpgrader->OnItemLevelChanged.Add(this, &Apartment::Upgrader_OnItemLevelChanged);
}

void Apartment::OnDisabled() {
  if (roomUpgrader) roomUpgrader->OnItemLevelChanged.Remove(this, &Apartment::Upgrader_OnItemLevelChanged);
}

void Apartment::Initialize(const RoomUnlockInfo* roomInfo, std::shared_ptr<CostData> costs,
                           engine::Camera* worldCamera) {
  Room::Initialize(roomInfo, std::move(costs), worldCamera);
  _session = ServiceLocator<GameSession>::Get();
  SetActive(LightOff, false);
  SetActive(cleaningSign, false);
  SetActive(fxClean, false);
  // Needs `_session`, which is part of the storage key, and runs before `Hotel_OnInitialized`
  // reads the state back, so a reset room starts free.
  if (needReset) ResetSavedProgress();
  _state.OnChangeState.Add(this, &Apartment::State_OnChangeState);
  _session->Hotel->OnInitialized.Add(this, &Apartment::Hotel_OnInitialized);
  _fadedHelper.Initialize(fadeRoot, The<RoomUpgradeData>().GetRoomFade(_session->hotel));
  if (sleepVfxRoot) {
    // The effect is started here once; from then on its root is just switched on for `Busy` and
    // off for the other states.
    ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(VfxType::VfxSleepingZzZ, *sleepVfxRoot, engine::vec3(0));
    sleepVfxRoot->SetActive(false);
  }
}

void Apartment::Deinitialize() {
  _state.OnChangeState.Remove(this, &Apartment::State_OnChangeState);
  EndBoundWork();
  _fadedHelper.Deinitialize();
  Room::Deinitialize();
}

void Apartment::Hotel_OnInitialized() {
  _session->Hotel->OnInitialized.Remove(this, &Apartment::Hotel_OnInitialized);
  // Goes through `State_OnChangeState`, so a room saved as dirty gets its sign back and, unless it
  // is blocked, its dirty zones.
  _state.SetState(static_cast<ApartmentState>(engine::App::Get().preferences.GetInt(StateKey())));
}

std::string Apartment::StateKey() const {
  return "LastState_" + id + "_" + std::string(engine::ToName(_session->hotel));
}

/// Only `Free` and `Dirty` are ever saved: a room in use is free after the next start. Saved on this device only, as it
/// changes with every guest.
void Apartment::SaveState(ApartmentState state) const {
  engine::App::Get().preferences.SetInt(StateKey(), static_cast<int>(state));
}

bool Apartment::IsCleanedByPlayer() const { return roomUpgrader && roomUpgrader->IsUnlocked(); }

void Apartment::ResetSavedProgress() {
  BaseObject::ResetSavedProgress();
  SaveState(ApartmentState::Free);
}

// --- States ---

void Apartment::State_OnChangeState(ApartmentState previous, ApartmentState next) {
  SetActive(sleepVfxRoot, next == ApartmentState::Busy);
  switch (next) {
    case ApartmentState::Free: BecomeFree(previous); break;
    case ApartmentState::Busy:
      ShowNight();
      SaveState(ApartmentState::Free);
      break;
    case ApartmentState::Dirty: BecomeDirty(); break;
    case ApartmentState::Reserved:
    // The saved value stays: a room that went from `Dirty` to `Cleaning` is dirty again after a
    // restart.
    case ApartmentState::Cleaning: break;
  }
}

void Apartment::BecomeFree(ApartmentState previous) {
  ShowNight();
  SetActive(cleaningSign, false);
  // `exchange` reads the flag and resets it, so a cleaning by the player isn't reported again for
  // the next guest.
  The<GameEventSystem>().Emit(ApartmentIsFree{*this, std::exchange(_wasLastZoneCleanedByPlayer, false)});
  if (previous == ApartmentState::Cleaning || previous == ApartmentState::Dirty) SetActive(fxClean, true);
  SaveState(ApartmentState::Free);
}

void Apartment::BecomeDirty() {
  ShowNight();
  SetActive(cleaningSign, true);
  SetActive(fxClean, false);
  // A blocked room shows the sign, but marks no zones, calls no cleaner and saves nothing here.
  if (_isBlocked) return;
  // While a watch is running, its zones may still be subscribed; a second round would add the
  // handlers twice.
  if (!_isWatching) {
    _dirtyZones = GetCleaningZones();
    for (const auto& zone : _dirtyZones) {
      The<GameEventSystem>().Emit(ZoneStateEvent{false, true, false, UpgradeEventType::Room});
      zone->SetDirty();
      zone->OnStateChanged.Add(this, &Apartment::Zone_OnStateChanged);
    }
    WatchCleaning().Detach();
  }
  if (_session->Hotel->cleanerManager) _session->Hotel->cleanerManager->SetDirtyApartment(*this);
  SaveState(ApartmentState::Dirty);
}

engine::Task<> Apartment::WatchCleaning() {
  // `all_of` over an empty list is true and would free the room at once. Without zones it stays
  // dirty until something else frees it, as `ForceSetClean` does.
  if (_dirtyZones.empty()) co_return;
  _isWatching = true;
  // A zone that no longer exists counts as ready, or the wait would never end.
  co_await engine::Until(
      [this] { return std::ranges::all_of(_dirtyZones, [](const auto& zone) { return !zone || zone->IsReady(); }); });
  _isWatching = false;
  // The state may have changed during the wait; a room that is no longer dirty isn't freed again.
  if (!IsDirty() && !IsCleaning()) co_return;
  _dirtyZones.clear();
  _state.SetState(ApartmentState::Free);
}

void Apartment::Zone_OnStateChanged(CleaningZone& zone, CleaningZone::FurnitureState state) {
  if (state != CleaningZone::FurnitureState::Ready) return;
  const bool isPlayer = zone.HasPlayer();
  The<GameEventSystem>().Emit(ZoneStateEvent{false, false, isPlayer, UpgradeEventType::Room});
  zone.OnStateChanged.Remove(this, &Apartment::Zone_OnStateChanged);
  if (isPlayer) {
    // The full sound is kept for the end, when no zone is dirty any more.
    const bool isMoreToDo = std::ranges::any_of(
        _dirtyZones, [](const auto& z) { return z->CurrentState() == CleaningZone::FurnitureState::Dirty; });
    PlaySound(isMoreToDo ? SoundType::completion_cleaning_quiet : SoundType::completion_cleaning);
  }
  _wasLastZoneCleanedByPlayer = isPlayer;
}

void Apartment::SetFree() {
  _state.SetState(ApartmentState::Free);
  _wasLastZoneCleanedByPlayer = true;
}

void Apartment::ForceSetClean() {
  if (!IsDirty() && !IsCleaning()) return;
  if (_dirtyZones.empty()) return SetFree();
  // Loops over a copy, which stays valid even if `_dirtyZones` is cleared while a zone reports its
  // change.
  for (const auto& zone : std::vector(_dirtyZones)) zone->ForceSetClean();
}

void Apartment::SetBlocked(bool isBlocked) {
  if (isBlocked == _isBlocked) return;
  _isBlocked = isBlocked;
  for (const auto& item : FurnitureItems) {
    if (item->cleaningZone) item->cleaningZone->IsBlocked = isBlocked;
  }
  _fadedHelper.SetVisible(!isBlocked, false);
  // The darkness also depends on `_isBlocked`, so it has to be worked out again after the change.
  ShowNight();
}

void Apartment::SetFadeActive(bool isActive, bool immediate) {
  _fadedHelper.SetFadeState(isActive, immediate);
  ShowNight();
}

/// A dark room would hide the red light of missing supplies, or the design that is being chosen.
void Apartment::ShowNight() {
  const bool isSleptIn = CurrentState() == ApartmentState::Busy;
  for (const Bed* bed : GetNode().GetAllBelow<Bed>(true)) SetActive(bed->blanket, isSleptIn);
  SetActive(LightOff, isSleptIn && !_fadedHelper.IsFadeActive() && !_isBlocked);
}

std::vector<engine::Ref<CleaningZone>> Apartment::GetCleaningZones() const {
  std::vector<engine::Ref<CleaningZone>> zones;
  for (const auto& item : FurnitureItems) {
    // Furniture that is switched off or not interactive isn't waited for. `BecomeDirty` takes this
    // list once for each round, so pieces added later aren't part of it.
    if (item->GetNode().IsActive() && item->IsInteractive) zones.push_back(item->cleaningZone);
  }
  return zones;
}

}  // namespace game
