#pragma once

#include "engine/base/Mortal.h"

namespace player {
class ItemsHolderBase;
}

namespace staff {

enum class SupplyItemState { None = 1, Empty = 2, Full = 3 };

/// A holder needs items, or has got them.
struct OnSupplyItemStateChanged {
  SupplyItemState itemState = SupplyItemState::None;
  engine::Ref<player::ItemsHolderBase> holder;
  int itemsToFill = 1;
};

}  // namespace staff
