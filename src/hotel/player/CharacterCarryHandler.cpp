/*
 * Ties the carried stack to the character's speed and to the animators. Initialize narrows the
 * holder's condition for giving items. After that the holder's events drive the rest: a new count
 * updates both animators and the tally by type, and new targets start or reset the table timer,
 * which OnUpdate advances and DelayElapsed reads.
 */
#include "hotel/player/CharacterCarryHandler.h"

#include <algorithm>

#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerMovement.h"

namespace game {

void CharacterCarryHandler::Describe(engine::Fields<CharacterCarryHandler>& fields) {
  fields.Add<&CharacterCarryHandler::holder>("holder");
}

void CharacterCarryHandler::OnEnabled() {
  if (!holder) return;
  holder->OnItemsCountUpdated.Add(this, &CharacterCarryHandler::Holder_OnItemsCountUpdated);
  holder->OnTargetsUpdated.Add(this, &CharacterCarryHandler::Holder_OnTargetsUpdated);
}

void CharacterCarryHandler::OnDisabled() {
  if (!holder) return;
  holder->OnItemsCountUpdated.Remove(this, &CharacterCarryHandler::Holder_OnItemsCountUpdated);
  holder->OnTargetsUpdated.Remove(this, &CharacterCarryHandler::Holder_OnTargetsUpdated);
}

void CharacterCarryHandler::Initialize(GameSession& gameSession, PlayerAnimator* animator, PlayerMovement& movement) {
  _animator = animator;
  holder->Initialize(gameSession);
  // Keeps the condition that the holder sets in its OnCreated and adds the delay to it, so this
  // must run later than that. A second call would wrap it once more.
  holder->GiveCondition = [this, canGive = holder->GiveCondition](ItemsHolderType type) {
    return canGive(type) && DelayElapsed(type);
  };
  holder->IsStopped = [mover = engine::Ref(movement)] { return mover->Speed() == 0; };
}

void CharacterCarryHandler::SetTransport(CharacterTransport* transport) {
  _transportAnimator = transport ? transport->transportAnimator.Get() : nullptr;
  // A new vehicle's animator has missed the earlier count events, so it gets the present state
  // here.
  if (_transportAnimator) _transportAnimator->SetHasSmthInHands(holder->CurrentBoxesCount() > 0);
  holder->PutStackOn(transport ? transport->goods : std::vector<engine::Ref<engine::Node>>());
}

void CharacterCarryHandler::OnUpdate() {
  if (_tableInCollisionTime >= 0) _tableInCollisionTime += engine::App::Get().time.delta;
}

bool CharacterCarryHandler::DelayElapsed(ItemsHolderType type) const {
  const TessomGameConfig& remote = Remote();
  // With a delay of 0.5, a table is served once the timer reaches 0.5.
  if (type != ItemsHolderType::Table || remote.enableResourcesZoneUnlock != 1) return true;
  return _tableInCollisionTime >= remote.restaurantDelayBeforeServe;
}

void CharacterCarryHandler::Holder_OnTargetsUpdated() {
  const auto isTable = [](const auto& target) { return target && target->holderType == ItemsHolderType::Table; };
  // While some table stays in reach the timer runs on, even if it is another table than before.
  if (std::ranges::none_of(holder->PossibleTargetsForItems(), isTable)) {
    _tableInCollisionTime = -1;
  } else if (_tableInCollisionTime < 0) {
    _tableInCollisionTime = 0;
  }
}

void CharacterCarryHandler::Holder_OnItemsCountUpdated(int amount) {
  if (_animator) _animator->SetHasSmthInHands(amount > 0);
  if (_transportAnimator) _transportAnimator->SetHasSmthInHands(amount > 0);
  UpdateItemsInHands();
}

void CharacterCarryHandler::UpdateItemsInHands() {
  _itemsInHands.Clear();
  for (const auto& item : holder->CurrentItems()) ++_itemsInHands[item->ItemType];
}

}  // namespace game
