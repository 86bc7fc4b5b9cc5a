/*
 * Refills an empty shelf with one item at a time. `_currentTime` is both countdown and state:
 * OnUpdate starts it when the shelf is empty and has a possible taker, and MakeItem ends it.
 */
#include "hotel/rooms/StorageShelf.h"

#include "economy/balance/ItemsTransferData.h"
#include "engine/App.h"

namespace game {

std::string StorageShelf::ItemPath(TransferableItemType type) {
  return "StorageItems/" + std::string(engine::ToName(type));
}

void StorageShelf::OnCreated() {
  ItemsHolderBase::OnCreated();
  _itemAsset = engine::App::Get().assets.Load<engine::Prefab>(ItemPath(itemType));
}

void StorageShelf::OnUpdate() {
  if (_currentTime > 0) {
    _currentTime -= engine::App::Get().time.delta;
    if (_currentTime <= 0) MakeItem();
  } else if (wasInitialized && currentItems.empty() && !possibleTargetsForItems.empty()) {
    _currentTime = transferData->longDelayBetweenItemsAdd;
  }
  ItemsHolderBase::OnUpdate();
}

void StorageShelf::MakeItem() {
  // Reset before the prefab check, so that without a loaded prefab the shelf stays empty and waits
  // a full delay before the next try.
  _currentTime = -1;
  const auto prefab = _itemAsset.Get();
  if (!prefab) return;
  auto& item = engine::App::Get().assets.Clone(*prefab, *itemsRoot).Need<ItemToCarry>();
  item.ItemType = itemType;
  currentItems.emplace_back(item);
}

void StorageShelf::OnExitPileTrigger(ItemsHolderBase& holder) {
  // Only the departure of the current partner cancels the countdown; others may come and go.
  if (currentInteractionObject == &holder) _currentTime = -1;
  ItemsHolderBase::OnExitPileTrigger(holder);
}

}  // namespace game
