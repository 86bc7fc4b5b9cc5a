/*
 * Builds two tables by item type, one of the objects that use an item and one of the places to
 * fetch it, and answers queries from them. Until CalculateRooms has run, lookups find nothing.
 * Whether something is open or for sale is asked anew in each query, so a purchase needs no
 * rebuild.
 */
#include "hotel/rooms/TargetRoomSearchHelper.h"

#include "engine/App.h"
#include "hotel/BaseObject.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game {

// Entries from an earlier call are kept, so a second call only adds types that were not yet known.
void TargetRoomSearchHelper::CalculateRooms(std::vector<engine::Ref<BaseUpgrader>> activeUpgraders) {
  _activeUpgraders = std::move(activeUpgraders);
  for (const auto& upgrader : _activeUpgraders) {
    const BaseObject* object = upgrader->LinkedObject();
    if (!object) continue;
    for (const TransferableItemType type : object->UsedItems()) {
      if (!_targetRoomByItemType.Contains(type)) _targetRoomByItemType[type] = upgrader;
    }
    for (const StorageShelf* shelf : object->GetNode().GetAllBelow<StorageShelf>(true)) {
      // A shelf without a handler makes no entry, which leaves the type free for a later shelf.
      if (_sourceRoomByItemType.Contains(shelf->itemType) || !shelf->interactionHandler) continue;
      _sourceRoomByItemType[shelf->itemType] = shelf->interactionHandler->GetNode();
    }
  }
}

engine::Ref<engine::Node> TargetRoomSearchHelper::GetSourceRoomForItem(const std::string& item) const {
  const auto type = engine::FromName<TransferableItemType>(item);
  const auto* source = type ? _sourceRoomByItemType.Find(*type) : nullptr;
  if (!source) return nullptr;
  // The node can be gone or inactive by now; then the search goes on for a purchase instead.
  if (*source && (*source)->IsActive()) return *source;
  const BaseUpgrader* target = GetTargetRoomForItem(item);
  if (!target || target->IsUnlocked()) return nullptr;
  // If the object that uses the item can't be bought yet, the player is sent to something that
  // can.
  return target->CanUpgrade() ? target->UnlockZoneRoot() : GetRandomUpgraderRootForUnlock();
}

BaseUpgrader* TargetRoomSearchHelper::GetTargetRoomForItem(const std::string& item) const {
  const auto type = engine::FromName<TransferableItemType>(item);
  const auto* target = type ? _targetRoomByItemType.Find(*type) : nullptr;
  return target ? target->Get() : nullptr;
}

engine::Ref<engine::Node> TargetRoomSearchHelper::GetRandomUpgraderRootForUnlock() const {
  std::vector<engine::Node*> zones;
  for (const auto& upgrader : _activeUpgraders) {
    if (upgrader->CanUpgrade() && upgrader->upgradeEventType != UpgradeEventType::Zone && upgrader->UnlockZoneRoot()) {
      zones.push_back(upgrader->UnlockZoneRoot());
    }
  }
  if (zones.empty()) return nullptr;
  return zones[engine::App::Get().random.Range(0, static_cast<int>(zones.size()))];
}

}  // namespace game
