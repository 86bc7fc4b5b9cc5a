/*
 * Fits suppliers into the upgrade flow. The row for a step gives speed and capacity, while the
 * SupplierBase on this same node provides the waiting place and is handed to the worker when it
 * starts. The reached level is saved under this upgrader's id.
 */
#include "staff/SupplierUpgrader.h"

#include "staff/Events.h"
#include "staff/Supplier.h"
#include "staff/SupplierBase.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"

namespace staff {

const startup::SupplierUpgradeData& SupplierUpgrader::Level(int step) const {
  return RowOf(dynamic_cast<const SupplierUpgradeData&>(*data).levels, step);
}

engine::Node& SupplierUpgrader::WaitPoint(int place) const {
  return GetNode().Need<SupplierBase>().GetWaitPoint(place);
}

// `skinLevel` and `step` are separate: the first goes to the worker as its level, the second picks
// the row for speed and capacity.
void SupplierUpgrader::Train(engine::Node& worker, int step, int skinLevel, bool useVfx) {
  auto& supplier = worker.Need<Supplier>();
  supplier.SetLevel(skinLevel, Level(step).movementSpeed, useVfx);
  supplier.SetCapacity(Level(step).capacity);
}

void SupplierUpgrader::Start(engine::Node& worker, int place) {
  auto& supplier = worker.Need<Supplier>();
  supplier.Initialize(*session, WaitPoint(place), GetNode().Need<SupplierBase>());
  session->Events->Emit(BuySupplierEvent{supplier, *this});
}

void SupplierUpgrader::SaveLevel(int level) { session->GameData->UpgradeSupplier(Id(), level); }

}  // namespace staff
