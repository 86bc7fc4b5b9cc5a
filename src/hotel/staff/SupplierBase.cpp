#include "hotel/staff/SupplierBase.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/staff/Supplier.h"
#include "hotel/staff/SupplierUpgrader.h"

namespace game {

void SupplierBase::Describe(engine::Fields<SupplierBase>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&SupplierBase::waitPoints>("waitPoints")
      .Add<&SupplierBase::upgrader>("upgrader")
      .Add<&SupplierBase::supplyItemType>("supplyItemType")
      .Add<&SupplierBase::supplyItemsTypes>("supplyItemsTypes")
      .Add<&SupplierBase::bin>("bin");
}

void SupplierBase::Initialize(GameSession& session, const Shelves& shelves) {
  _shelves = shelves;
  MoveOldRecord(session);
  const CleanerUnlockInfo* saved = The<HotelData>().GetSupplierUpgrades(id);
  const auto upgrade = std::make_shared<SupplierUpgrader::SupplierUpgradeData>();
  upgrade->target = *this;
  upgrade->level = saved ? saved->level : 0;
  upgrade->costs = GetRoomUnlockData(id);
  upgrade->levels = The<RemoteData>().supplierUpgradeData;
  upgrader->Initialize(upgrade);
}

/// Older releases added the number of the kind of holder to the id.
void SupplierBase::MoveOldRecord(GameSession& session) const {
  GameData& game = The<GameData>();
  CleanerUnlockInfo* old = The<HotelData>().GetSupplierUpgrades(id + std::to_string(static_cast<int>(supplyItemType)));
  if (!old) return;
  old->cleanerId = id;
  game.Dirty();
}

// --- Who needs something ---

bool SupplierBase::Supplies(TransferableItemType type) const {
  return std::ranges::find(supplyItemsTypes, type) != supplyItemsTypes.end();
}

void SupplierBase::AddTarget(ItemsHolderBase& holder, int countToFill) {
  if (std::ranges::find(_targets, &holder, &SupplyInfo::supplyItem) == _targets.end()) {
    _targets.push_back({holder, countToFill, nullptr});
  }
}

void SupplierBase::RemoveTarget(const ItemsHolderBase& holder) {
  std::erase_if(_targets, [&](const SupplyInfo& target) { return target.supplyItem.Get() == &holder; });
}

std::vector<SupplierBase::SupplyInfo> SupplierBase::TargetsFor(const Supplier& supplier) const {
  std::vector<SupplyInfo> open;
  std::ranges::copy_if(_targets, std::back_inserter(open), [&](const SupplyInfo& target) {
    return target.supplyItem && (!target.supplier || target.supplier.Get() == &supplier);
  });
  return open;
}

void SupplierBase::Book(const ItemsHolderBase& holder, Supplier& supplier) {
  for (SupplyInfo& target : _targets) {
    if (target.supplyItem.Get() == &holder) target.supplier = supplier;
  }
}

// --- The storage room ---

engine::Node& SupplierBase::GetWaitPoint(int index) const {
  return *waitPoints.at(std::clamp(index, 0, static_cast<int>(waitPoints.size()) - 1));
}

StorageShelf* SupplierBase::FindShelf(TransferableItemType type) const {
  const auto shelf = std::ranges::find_if(_shelves, [type](const auto& s) { return s && s->itemType == type; });
  return shelf == _shelves.end() ? nullptr : shelf->Get();
}

}  // namespace game
