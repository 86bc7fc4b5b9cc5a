#pragma once

#include "economy/TransferableItemType.h"
#include "engine/base/Mortal.h"

namespace game {
class StorageShelf;
}

/// Lessons about what has to be carried.
namespace game::carrying {

/// Of the open hotel; none while nobody can take this from one.
engine::Ref<StorageShelf> FindShelf(TransferableItemType item);

/// Where to fetch what the first washroom, vending machine or pool runs out of.
void RegisterShelfLessons();

}  // namespace game::carrying
