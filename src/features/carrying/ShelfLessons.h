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

/// Of the open hotel; none while nobody can take this from one.
engine::Ref<StorageShelf> FindShelf(TransferableItemType item);

/// Where something is missing, and how much of it; no place when all is there.
struct Need {
  engine::Ref<engine::Node> place;
  int amount = 0;
};
/// Arrows to the shelf, and from there to where its goods are needed, until nothing is.
engine::Task<> ShowWays(TutorialStage& stage, engine::Ref<StorageShelf> shelf, std::function<Need()> findNeed);

/// Where to fetch what the first washroom, vending machine or pool runs out of.
void RegisterShelfLessons();

}  // namespace game::carrying
