#pragma once

#include "economy/ItemsHolderType.h"
#include "economy/TransferableItemType.h"
#include "hotel/staff/CarrierBase.h"

namespace game {
class GameSession;

/// Where a storage room's suppliers are hired, and wait for work.
class SupplierBase : public CarrierBase {
 public:
  ItemsHolderType supplyItemType = ItemsHolderType::None;  // part of the id in old saved games
  std::vector<TransferableItemType> supplyItemsTypes;

  static void Describe(engine::Fields<SupplierBase>& fields);
  void Initialize(GameSession& session, const Shelves& shelves);
  bool Supplies(TransferableItemType type) const;

 private:
  void MoveOldRecord() const;
};

}  // namespace game
