/*
 * Wires the parts of the character to the session and to each other, and keeps the list of rooms
 * it stands in. `Initialize` must come first, with all parts linked, because they are used
 * unchecked. The money effect runs only in the Ingame state: a change to another state stops it,
 * and so does `Deinitialize`.
 */
#include "player/PlayerCharacter.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "hotel/BaseObject.h"
#include "hotel/Hotel.h"
#include "hotel/MoneyCollector.h"
#include "hotel/MoneyGiver.h"
#include "player/CharacterCarryHandler.h"
#include "player/PlayerAnimator.h"
#include "player/PlayerCleaningHandler.h"
#include "player/PlayerMovement.h"
#include "startup/GameSession.h"
#include "startup/GameStateService.h"
#include "ui/SoundService.h"

namespace player {

void PlayerCharacter::Describe(engine::Fields<PlayerCharacter>& fields) {
  fields.Add<&PlayerCharacter::movement>("movement")
      .Add<&PlayerCharacter::moneyCollector>("moneyCollector")
      .Add<&PlayerCharacter::moneyGiver>("moneyGiver")
      .Add<&PlayerCharacter::carryHandler>("carryHandler")
      .Add<&PlayerCharacter::cleaningHandler>("cleaningHandler")
      .Add<&PlayerCharacter::animator>("animator");
}

void PlayerCharacter::Initialize(startup::GameSession& session, Input2DListener& input) {
  _session = session;
  session.GameState->OnGameStateChanged.Add(this, &PlayerCharacter::OnGameStateChanged);
  movement->Initialize(input, *session.GameState, animator.Get());
  moneyCollector->Initialize(true);
  carryHandler->Initialize(session, animator.Get(), *movement);
  cleaningHandler->Initialize();
  animator->Initialize(*session.Hotel);
}

void PlayerCharacter::Deinitialize() {
  // The session is missing when `Initialize` never ran; then there is no subscription to take
  // back.
  if (_session) _session->GameState->OnGameStateChanged.Remove(this, &PlayerCharacter::OnGameStateChanged);
  SetWidthdrawVfx(false, nullptr, ui::Currency::None);
  cleaningHandler->Deinitiailize();
}

void PlayerCharacter::OnGameStateChanged(startup::GameStateType, startup::GameStateType next) {
  // Only the next state counts, so a change between two other states stops the effect once more.
  if (next != startup::GameStateType::Ingame) SetWidthdrawVfx(false, nullptr, ui::Currency::None);
}

void PlayerCharacter::SetWidthdrawVfx(bool isEnabled, engine::Node* target, ui::Currency currency) {
  auto* sound = core::ServiceLocator<ui::SoundService>::Get();
  // Switching on without a target counts as switching off, so effect and sound start and stop
  // together.
  if (isEnabled && target) {
    moneyGiver->CreateMoneyVfx(*target, currency);
    if (sound) sound->Play(ui::SoundType::depositing_money);
  } else {
    moneyGiver->StopVfx();
    if (sound) sound->Stop(ui::SoundType::depositing_money);
  }
}

void PlayerCharacter::SetInRoomState(hotel::BaseObject* room, bool entered) {
  if (entered) {
    _enteredRooms.emplace_back(room);
  } else {
    const auto it = std::ranges::find(_enteredRooms, engine::Ref(room));
    // Takes out one entry at most; leaving a room that isn't in the list changes nothing there.
    if (it != _enteredRooms.end()) _enteredRooms.erase(it);
  }
  // Raised after the list has changed, so listeners find the new state in `EnteredRooms`. It comes
  // even when there was no entry to remove.
  OnInRoomStateChanged.Raise(room, entered);
}

}  // namespace player
