/*
 * Hires suppliers for the SupplierBase on its node and applies the row of their level. Start links
 * a supplier to his base before the event goes out, so that listeners get one who is ready.
 */
#include "hotel/staff/SupplierUpgrader.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/staff/Events.h"
#include "hotel/staff/Supplier.h"
#include "hotel/staff/SupplierBase.h"

namespace game {

const game::SupplierUpgradeData& SupplierUpgrader::Level(int step) const {
  // Inside this class the short name SupplierUpgradeData means the nested record, so the row type
  // is written with its namespace.
  return RowOf(dynamic_cast<const SupplierUpgradeData&>(*data).levels, step);
}

engine::Node& SupplierUpgrader::WaitPoint(int place) const {
  return GetNode().Need<SupplierBase>().GetWaitPoint(place);
}

void SupplierUpgrader::Train(engine::Node& worker, int step, int skinLevel, bool useVfx) {
  auto& supplier = worker.Need<Supplier>();
  supplier.SetLevel(skinLevel, Level(step).movementSpeed, useVfx);
  // Speed and capacity come from the same row, so they change together with the step.
  supplier.SetCapacity(Level(step).capacity);
}

void SupplierUpgrader::Start(engine::Node& worker, int place) {
  auto& supplier = worker.Need<Supplier>();
  supplier.Initialize(*session, WaitPoint(place), GetNode().Need<SupplierBase>());
  The<GameEventSystem>().Emit(BuySupplierEvent{supplier, *this});
}

void SupplierUpgrader::SaveLevel(int level) { The<HotelData>().UpgradeSupplier(Id(), level); }

}  // namespace game
