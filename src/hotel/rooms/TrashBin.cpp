/*
 * Takes in items as any holder does, but destroys each one as soon as its flight ends, so they
 * don't pile up in the bin.
 */
#include "hotel/rooms/TrashBin.h"

#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

void TrashBin::Describe(engine::Fields<TrashBin>& fields) {
  fields.Inherit<ItemsHolderBase>().Add<&TrashBin::_indicationRoot>("indicationRoot");
}

void TrashBin::OnCreated() {
  ItemsHolderBase::OnCreated();
  AdditemCondition = [](TransferableItemType) { return true; };
  SetVisuals(false);
}

void TrashBin::OnUpdate() {
  // Tried again on each update until a session is registered.
  if (!wasInitialized) {
    if (auto* opened = ServiceLocator<GameSession>::Get()) Initialize(*opened);
  }
  ItemsHolderBase::OnUpdate();
}

void TrashBin::SetVisuals(bool active) {
  if (_indicationRoot) _indicationRoot->SetActive(active);
}

void TrashBin::OnItemFlightEnded(ItemToCarry& item) {
  ItemsHolderBase::OnItemFlightEnded(item);
  // Taken off the list before its node is destroyed, so that `currentItems` keeps no reference to
  // a dead item.
  std::erase(currentItems, &item);
  engine::Destroy(item.GetNode());
}

TrashBin* FindBinForFullHands(const Hotel& hotel) {
  const CharacterItemsHolder& hands = *hotel.playerCharacter->carryHandler->holder;
  // With room for 4, a player who carries 3 gets null, and one who carries 4 gets the bin.
  return hands.CurrentBoxesCount() >= hands.MaxItemsCount() ? hotel.GetNode().GetBelow<TrashBin>() : nullptr;
}

}  // namespace game
