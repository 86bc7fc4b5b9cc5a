/*
 * Runs a rest place through its cycle of free, busy and dirty. A timer ends the use, and the last
 * cleaned zone ends the dirt. Each change goes through State_OnChangeState, which updates the used
 * items and the saved state before it tells listeners. Initialize must come first, since the
 * storage key is built from the session it receives.
 */
#include "hotel/rooms/RestPlaceBase.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/rooms/ServicePoint.h"
#include "ui/Feedback.h"

namespace game {

void RestPlaceBase::Describe(engine::Fields<RestPlaceBase>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&RestPlaceBase::cleaningZones>("cleaningZones")
      .Add<&RestPlaceBase::usedItems>("usedItems")
      .Add<&RestPlaceBase::playerPoint>("playerPoint")
      .Add<&RestPlaceBase::seat>("seat")
      .Add<&RestPlaceBase::upgrader>("upgrader");
}

void RestPlaceBase::Initialize(GameSession& session, float useDuration) {
  _session = session;
  _useDuration = useDuration;
  // Needs the session set above for its key, and must precede the reading of the saved state
  // below.
  if (needReset) ResetSavedProgress();
  upgrader->Initialize(SavedUpgrade(*this));

  engine::Camera* camera = session.Hotel->worldCamera.Get();
  for (Furniture* item : GetNode().GetAllBelow<Furniture>(true)) item->Initialize(camera);
  for (const auto& item : usedItems) item->SetActive(false);
  _state.OnChangeState.Add(this, &RestPlaceBase::State_OnChangeState);
  // The saved state is applied only when the hotel reports that it is initialized, and then runs
  // through the same handler as any later change.
  session.Hotel->OnInitialized.Add(engine::Handler<>(
      *this, [this] { SetState(static_cast<ApartmentState>(engine::App::Get().preferences.GetInt(StateKey()))); }));
}

bool RestPlaceBase::IsUnlocked() const { return upgrader->IsUnlocked(); }

void RestPlaceBase::OnUpdate() {
  if (CurrentState() != ApartmentState::Busy) return;
  _currentUseDuration += engine::App::Get().time.delta;
  if (_currentUseDuration >= _useDuration) SetState(ApartmentState::Dirty);
}

// --- What is remembered ---

std::string RestPlaceBase::StateKey() const {
  return "LastState_" + id + "_" + std::string(engine::ToName(_session->hotel));
}

/// Saved on this device only, as it changes with every guest.
void RestPlaceBase::SaveState(ApartmentState state) const {
  engine::App::Get().preferences.SetInt(StateKey(), static_cast<int>(state));
}

void RestPlaceBase::ResetSavedProgress() {
  BaseObject::ResetSavedProgress();
  SaveState(ApartmentState::Free);
}

// --- States ---

void RestPlaceBase::State_OnChangeState(ApartmentState, ApartmentState next) {
  for (const auto& item : usedItems) item->SetActive(next == ApartmentState::Busy);
  if (next == ApartmentState::Free) {
    // The flag is cleared as it is read, so it counts for one event only; a place that becomes
    // free without cleaning reports false.
    The<GameEventSystem>().Emit(ApartmentIsFree{nullptr, std::exchange(_wasLastZoneCleanedByPlayer, false)});
  }
  if (next == ApartmentState::Busy) _currentUseDuration = 0;
  if (next == ApartmentState::Dirty) BecomeDirty();
  // Busy is stored as free: if the game closes while a guest rests here, the place is free at the
  // next start. Dirt is kept.
  SaveState(next == ApartmentState::Dirty ? next : ApartmentState::Free);
  OnStateChanged.Raise(*this, next);
}

void RestPlaceBase::BecomeDirty() {
  for (const auto& zone : cleaningZones) {
    The<GameEventSystem>().Emit(ZoneStateEvent{.isAlertActive = true, .type = upgrader->upgradeEventType});
    zone->SetDirty();
    // Added anew each time the place gets dirty, and removed once the zone is ready, so that
    // handlers do not pile up over the rounds.
    zone->OnStateChanged.Add(this, &RestPlaceBase::Zone_OnStateChanged);
  }
}

void RestPlaceBase::Zone_OnStateChanged(CleaningZone& zone, CleaningZone::FurnitureState state) {
  if (state != CleaningZone::FurnitureState::Ready) return;
  zone.OnStateChanged.Remove(this, &RestPlaceBase::Zone_OnStateChanged);
  // Set before the change to free below, which reads it. The last zone decides: if the player
  // cleans two and somebody else the third, it ends up false.
  _wasLastZoneCleanedByPlayer = zone.HasPlayer();
  if (_wasLastZoneCleanedByPlayer) PlaySound(SoundType::completion_cleaning);
  The<GameEventSystem>().Emit(
      ZoneStateEvent{.player = _wasLastZoneCleanedByPlayer, .type = upgrader->upgradeEventType});
  if (std::ranges::all_of(cleaningZones, [](const auto& spot) { return spot->IsReady(); })) {
    SetState(ApartmentState::Free);
  }
}

}  // namespace game
