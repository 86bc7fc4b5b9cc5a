#pragma once

#include "engine/base/Mortal.h"

namespace game {
class ItemsHolderBase;

enum class SupplyItemState { None = 1, Empty = 2, Full = 3 };

/// A holder needs items, or has got them.
struct OnSupplyItemStateChanged {
  SupplyItemState itemState = SupplyItemState::None;
  engine::Ref<ItemsHolderBase> holder;
};

}  // namespace game
