#pragma once

#include "economy/TransferableItemType.h"
#include "engine/base/Mortal.h"

namespace game {

class ItemsHolderBase;

/// A carried item has left one holder and flies to another, which owns it from now on.
struct ItemTransferEvent {
  TransferableItemType itemType = TransferableItemType::None;
  engine::Ref<ItemsHolderBase> fromHolder;
  engine::Ref<ItemsHolderBase> toHolder;
};

/// The player's own stack grew or shrank by one item.
struct PlayerAddItemEvent {};
struct PlayerRemoveItemEvent {};

}  // namespace game
