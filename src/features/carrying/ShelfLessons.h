#pragma once

#include <functional>

#include "economy/TransferableItemType.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace engine {
class Node;
}
namespace game {
class StorageShelf;
class TutorialStage;
}  // namespace game

/// Lessons about what has to be carried.
namespace game::carrying {

/// The shelf of the open hotel for this item; null while there is none to take it from.
engine::Ref<StorageShelf> FindShelf(TransferableItemType item);

/// Where goods are missing, and how many; `place` is null when none are.
struct Need {
  engine::Ref<engine::Node> place;
  int amount = 0;
};
/// Shows arrows to the shelf, and from there to where its goods are needed, until none are missing.
engine::Task<> ShowWays(TutorialStage& stage, engine::Ref<StorageShelf> shelf, std::function<Need()> findNeed);

/// Lessons on where to fetch what the first washroom, vending machine or pool runs out of.
void RegisterShelfLessons();

}  // namespace game::carrying
