/*
 * Joins the parts of the player's character and passes calls on to them. Initialize hooks it to
 * the game state and hands the parts the animator, input and session they need; Deinitialize
 * undoes the hook and ends running effects. In between, the class moves the figure on and off
 * vehicles, switches the money effect together with its sound, and tracks the rooms entered.
 */
#include "hotel/player/PlayerCharacter.h"

#include <algorithm>

#include "core/GameStateService.h"
#include "core/Geometry.h"
#include "core/ServiceLocator.h"
#include "engine/model/ModelView.h"
#include "hotel/BaseObject.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/MoneyGiver.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerAnimator.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerMovement.h"
#include "ui/SoundService.h"

namespace game {

void PlayerCharacter::Describe(engine::Fields<PlayerCharacter>& fields) {
  fields.Add<&PlayerCharacter::movement>("movement")
      .Add<&PlayerCharacter::moneyCollector>("moneyCollector")
      .Add<&PlayerCharacter::moneyGiver>("moneyGiver")
      .Add<&PlayerCharacter::carryHandler>("carryHandler")
      .Add<&PlayerCharacter::cleaningHandler>("cleaningHandler")
      .Add<&PlayerCharacter::animator>("animator")
      .Add<&PlayerCharacter::look>("look");
}

void PlayerCharacter::Initialize(GameSession& session, Input2DListener& input) {
  _session = session;
  The<GameStateService>().OnGameStateChanged.Add(this, &PlayerCharacter::OnGameStateChanged);
  movement->Initialize(input, The<GameStateService>(), animator.Get());
  moneyCollector->Initialize(true);
  carryHandler->Initialize(session, animator.Get(), *movement);
  cleaningHandler->Initialize(animator.Get());
  animator->Initialize(*session.Hotel);
}

void PlayerCharacter::Deinitialize() {
  // Only Initialize sets `_session`, so a character that was never initialized has no subscription
  // to remove.
  if (_session) The<GameStateService>().OnGameStateChanged.Remove(this, &PlayerCharacter::OnGameStateChanged);
  SetWidthdrawVfx(false, nullptr, game::Currency::None);
  cleaningHandler->Deinitiailize();
}

void PlayerCharacter::WearSkin(const std::string& model) {
  if (look->model != model) look->SetModel(model);
}

void PlayerCharacter::SetTransport(CharacterTransport* transport) {
  movement->SetTransport(transport);
  carryHandler->SetTransport(transport);
  // The figure hangs either directly under this node or on the vehicle. `onGround` is whichever of
  // the two touches the floor: it becomes the child of this node and is reset there, and only then
  // does the vehicle receive the figure.
  engine::Node& figure = animator->GetNode();
  engine::Node& onGround = transport ? transport->GetNode() : figure;
  onGround.SetParent(&GetNode());
  Reset(onGround);
  if (transport) transport->AddCharacter(figure);
}

void PlayerCharacter::OnGameStateChanged(GameStateType, GameStateType next) {
  if (next != GameStateType::Ingame) SetWidthdrawVfx(false, nullptr, game::Currency::None);
}

void PlayerCharacter::SetWidthdrawVfx(bool isEnabled, engine::Node* target, game::Currency currency) {
  auto* sound = ServiceLocator<SoundService>::Get();
  // Enabling without a target takes the other branch, so it stops an effect that is already
  // running.
  if (isEnabled && target) {
    moneyGiver->CreateMoneyVfx(*target, currency);
    if (sound) sound->Play(SoundType::depositing_money);
  } else {
    moneyGiver->StopVfx();
    if (sound) sound->Stop(SoundType::depositing_money);
  }
}

void PlayerCharacter::SetInRoomState(BaseObject* room, bool entered) {
  if (entered) {
    _enteredRooms.emplace_back(room);
  } else {
    // Erases a single entry. If a room was entered through two zones it is listed twice, and
    // leaving one zone still leaves it listed once.
    const auto it = std::ranges::find(_enteredRooms, engine::Ref(room));
    if (it != _enteredRooms.end()) _enteredRooms.erase(it);
  }
  // Raised for each zone, so a listener can hear that a room was left while EnteredRooms still
  // holds it.
  OnInRoomStateChanged.Raise(room, entered);
}

}  // namespace game
