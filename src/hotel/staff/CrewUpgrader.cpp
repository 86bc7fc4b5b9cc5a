/*
 * Applies the level table to people who carry goods. Train sets speed and capacity from one row,
 * and Start links a carrier to his base and wait point before Announce sends the event that fits
 * the subclass.
 */
#include "hotel/staff/CrewUpgrader.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/staff/CarrierBase.h"
#include "hotel/staff/Events.h"
#include "hotel/staff/Supplier.h"
#include "hotel/staff/Waiter.h"

namespace game {

const SupplierUpgradeData& CrewUpgrader::Level(int step) const {
  // The record must be a CrewUpgradeData, or the cast throws std::bad_cast.
  return RowOf(dynamic_cast<const CrewUpgradeData&>(*data).levels, step);
}

// The base clamps the place, so workers beyond the last wait point share it.
engine::Node& CrewUpgrader::WaitPoint(int place) const { return GetNode().Need<CarrierBase>().GetWaitPoint(place); }

void CrewUpgrader::Train(engine::Node& worker, int step, int skinLevel, bool useVfx) {
  auto& carrier = worker.Need<Carrier>();
  carrier.SetLevel(skinLevel, Level(step).movementSpeed, useVfx);
  carrier.SetCapacity(Level(step).capacity);
}

void CrewUpgrader::Start(engine::Node& worker, int place) {
  auto& carrier = worker.Need<Carrier>();
  carrier.Initialize(*session, WaitPoint(place), GetNode().Need<CarrierBase>());
  Announce(carrier);
}

void CrewUpgrader::SaveLevel(int level) { The<HotelData>().UpgradeSupplier(Id(), level); }

void SupplierUpgrader::Announce(Carrier& carrier) {
  // The prefab's carrier must really be a Supplier here, or the cast throws.
  The<GameEventSystem>().Emit(BuySupplierEvent{dynamic_cast<Supplier&>(carrier), *this});
}

void WaiterUpgrader::Announce(Carrier& carrier) {
  The<GameEventSystem>().Emit(BuyWaiterEvent{dynamic_cast<Waiter&>(carrier), *this});
}

}  // namespace game
