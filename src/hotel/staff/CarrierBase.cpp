/*
 * Keeps a queue of holders that wait for goods and shares it out among carriers. TargetsFor shows
 * a carrier the entries that are unbooked or already his, and Book hides an entry from the others.
 * Open stores the shelves and then starts the upgrader with the saved level, the costs and the
 * table of levels.
 */
#include "hotel/staff/CarrierBase.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/rooms/TrashBin.h"
#include "hotel/staff/Carrier.h"
#include "hotel/staff/CrewUpgrader.h"

namespace game {

void CarrierBase::Describe(engine::Fields<CarrierBase>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&CarrierBase::waitPoints>("waitPoints")
      .Add<&CarrierBase::upgrader>("upgrader")
      .Add<&CarrierBase::bin>("bin");
}

void CarrierBase::Open(const Shelves& shelves, const std::vector<SupplierUpgradeData>& levels) {
  _shelves = shelves;
  const CleanerUnlockInfo* saved = The<HotelData>().GetSupplierUpgrades(id);
  const auto upgrade = std::make_shared<CrewUpgrader::CrewUpgradeData>();
  upgrade->target = *this;
  // Without a saved record the crew starts from level 0.
  upgrade->level = saved ? saved->level : 0;
  upgrade->costs = GetRoomUnlockData(id);
  upgrade->levels = levels;
  upgrader->Initialize(upgrade);
}

// --- Who waits for something ---

void CarrierBase::AddTarget(ItemsHolderBase& holder) {
  // A holder that is listed already keeps its place in the queue and its booking.
  if (!Contains(_targets, &holder, &Target::holder)) _targets.push_back({holder, nullptr});
}

void CarrierBase::RemoveTarget(const ItemsHolderBase& holder) {
  // The booking goes with the entry, so a holder that is added again starts at the back, open to
  // everyone.
  std::erase_if(_targets, [&](const Target& target) { return target.holder.Get() == &holder; });
}

std::vector<engine::Ref<ItemsHolderBase>> CarrierBase::TargetsFor(const Carrier& carrier) const {
  std::vector<engine::Ref<ItemsHolderBase>> open;
  for (const Target& target : _targets) {
    // An entry booked by this same carrier stays visible to him, so he can go on with it.
    const bool isOpen = !target.carrier || target.carrier.Get() == &carrier;
    if (target.holder && isOpen) open.push_back(target.holder);
  }
  return open;
}

void CarrierBase::Book(const ItemsHolderBase& holder, Carrier& carrier) {
  for (Target& target : _targets) {
    // Replaces an earlier booking; a holder that isn't listed changes nothing.
    if (target.holder.Get() == &holder) target.carrier = carrier;
  }
}

// --- Where they work ---

engine::Node& CarrierBase::GetWaitPoint(int index) const {
  // Needs at least one wait point. With three points, index 5 gives the last one and -1 the first.
  return *waitPoints.at(std::clamp(index, 0, static_cast<int>(waitPoints.size()) - 1));
}

StorageShelf* CarrierBase::FindShelf(TransferableItemType type) const {
  // The first shelf of that type wins, and the result is null when there is none.
  const auto shelf = std::ranges::find_if(_shelves, [type](const auto& s) { return s && s->itemType == type; });
  return shelf == _shelves.end() ? nullptr : shelf->Get();
}

}  // namespace game
