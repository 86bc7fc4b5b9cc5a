#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The kinds of holders of carried items. Each holder has two lists of kinds: those that it takes items from, and those
/// that it gives them to.
// clang-format off
#define PLAYER_ITEMS_HOLDERS(X)                                                                                        \
  X(None, 0) X(Player, 1) X(Trashbin, 2) X(Shelf, 3) X(ToiletCabin, 4) X(Supplier, 5) X(Table, 6) X(Waiter, 7)         \
  X(Vending, 8) X(Customer, 9) X(CoffeeMachine, 10) X(UpgradeUnlockZone, 11)
// clang-format on
ENGINE_ENUM(ItemsHolderType, PLAYER_ITEMS_HOLDERS)

}  // namespace game
