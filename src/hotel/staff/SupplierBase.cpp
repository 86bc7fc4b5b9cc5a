/*
 * Prepares a base of suppliers: an old saved record is first brought under the present id, then
 * the base opens with its shelves and the suppliers' level table.
 */
#include "hotel/staff/SupplierBase.h"

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"

namespace game {

void SupplierBase::Describe(engine::Fields<SupplierBase>& fields) {
  fields.Inherit<CarrierBase>()
      .Add<&SupplierBase::supplyItemType>("supplyItemType")
      .Add<&SupplierBase::supplyItemsTypes>("supplyItemsTypes");
}

void SupplierBase::Initialize(GameSession&, const Shelves& shelves) {
  // Has to come before Open, which looks for the saved level under the plain id and would
  // otherwise start from 0.
  MoveOldRecord();
  Open(shelves, The<RemoteData>().supplierUpgradeData);
}

/// Older releases saved the level under the id with the number of `supplyItemType` added.
void SupplierBase::MoveOldRecord() const {
  GameData& game = The<GameData>();
  // For an id "store" and a type with the number 3, the old key is "store3".
  CleanerUnlockInfo* old = The<HotelData>().GetSupplierUpgrades(id + std::to_string(static_cast<int>(supplyItemType)));
  if (!old) return;
  old->cleanerId = id;
  game.Dirty();
}

bool SupplierBase::Supplies(TransferableItemType type) const { return Contains(supplyItemsTypes, type); }

}  // namespace game
