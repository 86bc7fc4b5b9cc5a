#pragma once

#include "engine/base/Mortal.h"
#include "player/TransferableItemType.h"

namespace player {

class ItemsHolderBase;

/// A carried item has left one holder and flies to another, who owns it from now on.
struct ItemTransferEvent {
  TransferableItemType itemType = TransferableItemType::None;
  engine::Ref<ItemsHolderBase> fromHolder;
  engine::Ref<ItemsHolderBase> toHolder;
};

/// The player's own stack grew or shrank by one item.
struct PlayerAddItemEvent {};
struct PlayerRemoveItemEvent {};

}  // namespace player
