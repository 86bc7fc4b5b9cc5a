#pragma once

#include <vector>

#include "hotel/BaseObject.h"
#include "player/ItemsHolderType.h"
#include "player/TransferableItemType.h"

namespace hotel {
class StorageShelf;
class TrashBin;
}  // namespace hotel
namespace player {
class ItemsHolderBase;
}
namespace startup {
class GameSession;
}

namespace staff {

class Supplier;
class SupplierUpgrader;

/// The post of a storage room's suppliers, and the list of who needs what they carry.
class SupplierBase : public hotel::BaseObject {
 public:
  using Shelves = std::vector<engine::Ref<hotel::StorageShelf>>;

  struct SupplyInfo {
    engine::Ref<player::ItemsHolderBase> supplyItem;
    int countToFill = 1;
    engine::Ref<Supplier> supplier;  // who has taken it on
  };

  std::vector<engine::Ref<engine::Node>> waitPoints;  // one for each supplier
  engine::Ref<SupplierUpgrader> upgrader;
  player::ItemsHolderType supplyItemType = player::ItemsHolderType::None;  // part of the id in old saved games
  std::vector<player::TransferableItemType> supplyItemsTypes;
  engine::Ref<hotel::TrashBin> bin;

  static void Describe(engine::Fields<SupplierBase>& fields);
  void Initialize(startup::GameSession& session, const Shelves& shelves);

  bool Supplies(player::TransferableItemType type) const;
  void AddTarget(player::ItemsHolderBase& holder, int countToFill);
  void RemoveTarget(const player::ItemsHolderBase& holder);
  /// What this one may look after, first come first served; the rest is taken by others.
  std::vector<SupplyInfo> TargetsFor(const Supplier& supplier) const;
  void Book(const player::ItemsHolderBase& holder, Supplier& supplier);

  engine::Node& GetWaitPoint(int index) const;
  hotel::StorageShelf* FindShelf(player::TransferableItemType type) const;

 private:
  void MoveOldRecord(startup::GameSession& session) const;

  std::vector<SupplyInfo> _targets;
  Shelves _shelves;
};

}  // namespace staff
