/*
 * Turns trigger contacts into calls on its own holder: entering offers the items to the holder
 * found above the other collider, and leaving ends the exchange and forgets that target.
 */
#include "hotel/player/ItemsHoldersInteractionHandler.h"

#include "engine/physics/Physics.h"
#include "hotel/player/ItemsHolderBase.h"

namespace game {

void ItemsHoldersInteractionHandler::Initialize(ItemsHolderBase& holder) {
  // Until this is set, both trigger methods do nothing.
  _holder = holder;
  _collider = GetNode().Get<engine::Collider>();
}

void ItemsHoldersInteractionHandler::SetInteractionState(bool isInteractible) {
  if (_collider) _collider->SetEnabled(isInteractible);
}

void ItemsHoldersInteractionHandler::OnTriggerEnter(engine::Collider& other) {
  ItemsHolderBase* holder = other.GetNode().GetAbove<ItemsHolderBase>();
  if (_holder && holder) _holder->TryGiveBoxes(*holder);
}

void ItemsHoldersInteractionHandler::OnTriggerExit(engine::Collider& other) {
  ItemsHolderBase* holder = other.GetNode().GetAbove<ItemsHolderBase>();
  if (_holder && holder) _holder->OnExitPileTrigger(*holder);
}

}  // namespace game
