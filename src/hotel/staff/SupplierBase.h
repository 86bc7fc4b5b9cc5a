#pragma once

#include <vector>

#include "economy/ItemsHolderType.h"
#include "economy/TransferableItemType.h"
#include "hotel/BaseObject.h"

namespace game {
class StorageShelf;
class TrashBin;
class ItemsHolderBase;
class GameSession;

class Supplier;
class SupplierUpgrader;

/// The post of a storage room's suppliers, and the list of who needs what they carry.
class SupplierBase : public BaseObject {
 public:
  using Shelves = std::vector<engine::Ref<StorageShelf>>;

  struct SupplyInfo {
    engine::Ref<ItemsHolderBase> supplyItem;
    int countToFill = 1;
    engine::Ref<Supplier> supplier;  // who has taken it on
  };

  std::vector<engine::Ref<engine::Node>> waitPoints;  // one for each supplier
  engine::Ref<SupplierUpgrader> upgrader;
  ItemsHolderType supplyItemType = ItemsHolderType::None;  // part of the id in old saved games
  std::vector<TransferableItemType> supplyItemsTypes;
  engine::Ref<TrashBin> bin;

  static void Describe(engine::Fields<SupplierBase>& fields);
  void Initialize(GameSession& session, const Shelves& shelves);

  bool Supplies(TransferableItemType type) const;
  void AddTarget(ItemsHolderBase& holder, int countToFill);
  void RemoveTarget(const ItemsHolderBase& holder);
  /// What this one may look after, first come first served; the rest is taken by others.
  std::vector<SupplyInfo> TargetsFor(const Supplier& supplier) const;
  void Book(const ItemsHolderBase& holder, Supplier& supplier);

  engine::Node& GetWaitPoint(int index) const;
  StorageShelf* FindShelf(TransferableItemType type) const;

 private:
  void MoveOldRecord(GameSession& session) const;

  std::vector<SupplyInfo> _targets;
  Shelves _shelves;
};

}  // namespace game
