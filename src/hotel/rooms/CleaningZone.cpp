/*
 * Turns a spot dirty, and clean again once somebody has worked on it long enough. SetDirty changes
 * the state; characters in the trigger start the timing of ActivateZone, Activate picks how long
 * it takes, OnComplete sets Ready, and StopActivate falls back to Dirty. State_onChangeState
 * answers a change by updating the animator and the progress ring and then informing listeners. It
 * is subscribed from construction on, so it must cope with a spot that Initialize has not yet
 * reached.
 */
#include "hotel/rooms/CleaningZone.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/camera/Camera.h"
#include "hotel/GameSession.h"
#include "hotel/player/Orienting.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/staff/CleaningWorker.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "ui/Indicator.h"
#include "ui/SoundService.h"

namespace game {

CleaningZone::CleaningZone() { _state.OnChangeState.Add(this, &CleaningZone::State_onChangeState); }

void CleaningZone::Describe(engine::Fields<CleaningZone>& fields) {
  fields.Inherit<ActivateZone>()
      .Add<&CleaningZone::animator>("animator")
      .Add<&CleaningZone::targetPoint>("targetPoint")
      .Add<&CleaningZone::clearIndicatorRoot>("clearIndicatorRoot")
      .Add<&CleaningZone::fx>("fx");
}

void CleaningZone::Initialize(engine::Camera* worldCamera) {
  _isDirtyAnim = std::make_unique<AnimatorBoolParameter>("IsDirty", animator.Get());
  _session = ServiceLocator<GameSession>::Get();
  _apartment = GetNode().GetAbove<game::Apartment>();
  _worldCamera = worldCamera;
}

/// Most spots of a hotel are never seen dirty, so each gets its progress ring only when it is first needed.
void CleaningZone::LoadIndicator() {
  if (_wasIndicatorLoaded || !clearIndicatorRoot) return;
  // Set before the load ends, so a spot that turns dirty twice meanwhile gets one ring.
  _wasIndicatorLoaded = true;
  engine::App::Get().assets.Instantiate("IndicatorClear", clearIndicatorRoot,
                                        engine::Handler<engine::Node*>(*this, [this](engine::Node* made) {
                                          if (!made) return;
                                          _cleanIndicator = made->Need<Indicator>();
                                          if (_worldCamera) AddFollowing(*made, _worldCamera->GetNode(), false);
                                          // The spot may have been cleaned during the load, and
                                          // the ring must then be hidden.
                                          ShowIndicator();
                                        }));
}

void CleaningZone::Deinitialize() {
  if (_cleanIndicator) engine::Destroy(_cleanIndicator->GetNode());
  _cleanIndicator = nullptr;
}

// Undoes the constructor, not Initialize: after Deinitialize the spot still reacts to its state.
void CleaningZone::OnDestroyed() { _state.OnChangeState.Remove(this, &CleaningZone::State_onChangeState); }

void CleaningZone::SetDirty() {
  if (!IsBlocked) _state.SetState(FurnitureState::Dirty);
}

// --- Cleaning ---

/// A spot that turns dirty under somebody's feet is cleaned, too.
void CleaningZone::OnTriggerStay(engine::Collider&) {
  if (!characters.empty() && !IsActivated) StartActivate();
}

void CleaningZone::OnTriggerExit(engine::Collider& other) {
  const auto* leaving = other.GetNode().Get<InteractionWithZone>();
  PlayerCharacter* player = leaving ? leaving->Player() : nullptr;
  ActivateZone::OnTriggerExit(other);
  // Ends the effect when a player walks off before the work is done; OnComplete does so for one
  // who stays.
  if (player && clearIndicatorRoot) player->CleaningHandler().StopCleaningVfx(*clearIndicatorRoot);
}

void CleaningZone::StartActivate() {
  if (!IsReady()) ActivateZone::StartActivate();
}

void CleaningZone::Activate() {
  if (characters.empty() || !characters[0]) return;
  // The first character alone sets duration, sound and effect, however many stand here.
  const InteractionWithZone& first = *characters[0];
  // Holds for somebody who is neither a worker nor the player.
  currentTimeToActivate = timeToActivate;
  if (const auto* worker = first.GetNode().GetAbove<CleaningWorker>()) {
    // Despite its name the result is used as a duration, so a smaller number means faster work.
    currentTimeToActivate = worker->CleaningSpeed();
  } else if (first.Player()) {
    PlayerCleaningHandler& handler = first.Player()->CleaningHandler();
    currentTimeToActivate = handler.CleaningSpeed();
    _isActivatedByChar = true;
    if (auto* sounds = ServiceLocator<SoundService>::Get()) _progressSound = sounds->Play(handler.CleaningSound());
    if (clearIndicatorRoot) handler.ApplyCleaningVfx(*clearIndicatorRoot);
  }
  ActivateZone::Activate();
}

void CleaningZone::OnActivateProgress(float now) {
  ActivateZone::OnActivateProgress(now);
  if (_isActivatedByChar) Pulse();
  if (_cleanIndicator) _cleanIndicator->SetProgress(now);
}

void CleaningZone::StopActivate() {
  ActivateZone::StopActivate();
  EndPlayersWork();
  // Only unfinished work turns dirty again; a spot that is already Ready stays so.
  if (CurrentState() == FurnitureState::Cleaning) _state.SetState(FurnitureState::Dirty);
}

void CleaningZone::OnComplete() {
  ActivateZone::OnComplete();
  EndPlayersWork();
  _state.SetState(FurnitureState::Ready);
  const bool isPlayer = !characters.empty() && characters[0] && characters[0]->Player();
  if (isPlayer && clearIndicatorRoot) characters[0]->Player()->CleaningHandler().StopCleaningVfx(*clearIndicatorRoot);
}

void CleaningZone::EndPlayersWork() {
  // Both StopActivate and OnComplete come here; a second call finds no sound left to stop.
  _isActivatedByChar = false;
  if (auto* sounds = ServiceLocator<SoundService>::Get(); sounds && _progressSound) {
    sounds->Stop(_progressSound.Get());
  }
  _progressSound = nullptr;
}

// --- Looks ---

void CleaningZone::State_onChangeState(FurnitureState, FurnitureState current) {
  if (current == FurnitureState::Dirty) LoadIndicator();
  // Cleaning keeps the last value, so the furniture looks dirty until the work is done.
  if (_isDirtyAnim && current != FurnitureState::Cleaning) _isDirtyAnim->SetValue(current == FurnitureState::Dirty);
  ShowIndicator();
  // A spot that becomes Ready before Initialize gets neither effect nor event, though
  // OnStateChanged is still raised.
  if (current == FurnitureState::Ready && _session) {
    if (animator) animator->SetTrigger("Cleaned");
    if (fx) ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(VfxType::StarsPoof, *fx, engine::vec3(0));
    The<GameEventSystem>().Emit(ClearedZoneEvent{*this});
  }
  OnStateChanged.Raise(*this, current);
}

void CleaningZone::ShowIndicator() {
  // During the work OnActivateProgress moves the ring, so it is left alone here.
  if (!_cleanIndicator || CurrentState() == FurnitureState::Cleaning) return;
  _cleanIndicator->SetProgress(progress);
  _cleanIndicator->GetNode().SetActive(CurrentState() == FurnitureState::Dirty);
}

void CleaningZone::ShowState() {
  if (_isDirtyAnim) _isDirtyAnim->Apply();
}

void CleaningZoneWithVfx::Describe(engine::Fields<CleaningZoneWithVfx>& fields) {
  fields.Inherit<CleaningZone>().Add<&CleaningZoneWithVfx::additionalDirtyItems>("additionalDirtyItems");
}

void CleaningZoneWithVfx::State_onChangeState(FurnitureState previous, FurnitureState current) {
  if (current == FurnitureState::Ready) {
    // The list is emptied before its effects are destroyed, and those that are already gone are
    // passed over.
    for (const auto& effect : std::exchange(_dirtyVfx, {})) {
      if (effect) engine::Destroy(*effect);
    }
  }
  if (current == FurnitureState::Dirty) {
    for (const ItemVfxInfo& item : additionalDirtyItems) {
      ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(
          item.vfxType, *item.item, engine::vec3(0),
          engine::Handler<engine::Node*>(*this, [this](engine::Node* made) { _dirtyVfx.emplace_back(made); }));
    }
  }
  // The base part comes last, so its listeners are told after the old effects have been removed.
  CleaningZone::State_onChangeState(previous, current);
}

}  // namespace game
