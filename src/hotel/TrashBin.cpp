/*
 * Accepts items of every type and destroys each one when its flight into the bin has ended.
 */
#include "hotel/TrashBin.h"

#include "core/ServiceLocator.h"
#include "startup/GameSession.h"

namespace hotel {

void TrashBin::Describe(engine::Fields<TrashBin>& fields) {
  fields.Inherit<ItemsHolderBase>().Add<&TrashBin::_indicationRoot>("indicationRoot");
}

void TrashBin::OnCreated() {
  ItemsHolderBase::OnCreated();
  AdditemCondition = [](player::TransferableItemType) { return true; };
  SetVisuals(false);
}

void TrashBin::OnUpdate() {
  // The locator may have no session yet, so this is tried on each update until `wasInitialized` is
  // set.
  if (!wasInitialized) {
    if (auto* opened = core::ServiceLocator<startup::GameSession>::Get()) Initialize(*opened);
  }
  ItemsHolderBase::OnUpdate();
}

void TrashBin::SetVisuals(bool active) {
  if (_indicationRoot) _indicationRoot->SetActive(active);
}

void TrashBin::OnItemFlightEnded(player::ItemToCarry& item) {
  ItemsHolderBase::OnItemFlightEnded(item);
  // The pointer has to leave the list before the item is destroyed, or it would dangle.
  std::erase(currentItems, &item);
  engine::Destroy(item.GetNode());
}

}  // namespace hotel
