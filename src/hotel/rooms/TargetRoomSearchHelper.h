#pragma once

#include <string>
#include <vector>

#include "economy/TransferableItemType.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Node.h"

namespace game {
class BaseUpgrader;

/// Finds, for each kind of carried item, the shelf that has it and the object that uses it up. If there are several, it
/// finds the first in the hotel's order.
class TargetRoomSearchHelper {
 public:
  /// Call once all upgraders are initialised.
  void CalculateRooms(std::vector<engine::Ref<BaseUpgrader>> activeUpgraders);

  /// Where the player has to go for an item: to its shelf or, while that is closed, to a zone where he can buy
  /// something. None for an unknown item, when no purchase opens its shelf, or when nothing is for sale.
  engine::Ref<engine::Node> GetSourceRoomForItem(const std::string& item) const;
  BaseUpgrader* GetTargetRoomForItem(const std::string& item) const;
  /// The unlock zone of a random object that can be bought now. Hallways don't count.
  engine::Ref<engine::Node> GetRandomUpgraderRootForUnlock() const;

 private:
  std::vector<engine::Ref<BaseUpgrader>> _activeUpgraders;
  engine::OrderedMap<TransferableItemType, engine::Ref<BaseUpgrader>> _targetRoomByItemType;
  engine::OrderedMap<TransferableItemType, engine::Ref<engine::Node>> _sourceRoomByItemType;
};

}  // namespace game
