#pragma once

#include <string>
#include <vector>

#include "economy/TransferableItemType.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Node.h"

namespace game {
class BaseUpgrader;

/// Knows where carried items come from in this hotel, and who uses them up. The first in the hotel's order counts.
class TargetRoomSearchHelper {
 public:
  /// Once all of them are initialised.
  void CalculateRooms(std::vector<engine::Ref<BaseUpgrader>> activeUpgraders);

  /// Where to go for an item: its shelf, or while that is not open yet, what to buy. None for what is no item.
  engine::Ref<engine::Node> GetSourceRoomForItem(const std::string& item) const;
  BaseUpgrader* GetTargetRoomForItem(const std::string& item) const;
  /// Something that can be bought now, but no wing.
  engine::Ref<engine::Node> GetRandomUpgraderRootForUnlock() const;

 private:
  std::vector<engine::Ref<BaseUpgrader>> _activeUpgraders;
  engine::OrderedMap<TransferableItemType, engine::Ref<BaseUpgrader>> _targetRoomByItemType;
  engine::OrderedMap<TransferableItemType, engine::Ref<engine::Node>> _sourceRoomByItemType;
};

}  // namespace game
