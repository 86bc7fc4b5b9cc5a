/*
 * Registers the staff components with the engine, each under a string equal to its class name.
 * Shared bases such as Carrier, CarrierBase and CleaningWorker have no entry of their own; the
 * classes derived from them do.
 */
#include "hotel/staff/StaffTypes.h"

#include "hotel/staff/Cleaner.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "hotel/staff/CleaningManager.h"
#include "hotel/staff/Concierge.h"
#include "hotel/staff/CrewUpgrader.h"
#include "hotel/staff/ParkerUpgrader.h"
#include "hotel/staff/PoolCleaner.h"
#include "hotel/staff/ReceptionUpgrader.h"
#include "hotel/staff/Supplier.h"
#include "hotel/staff/SupplierBase.h"
#include "hotel/staff/SupplyManager.h"
#include "hotel/staff/Waiter.h"
#include "hotel/staff/WaiterBase.h"
#include "hotel/staff/WorkerAnimators.h"
#include "hotel/staff/WorkerSkinHandler.h"

namespace game {

// The names are plain strings, so renaming a class doesn't change the name it is registered under.
// Whatever looks a component up by name depends on the string staying the same.
void RegisterStaffTypes() {
  engine::RegisterComponent<Cleaner>("Cleaner");
  engine::RegisterComponent<CleanerAnimator>("CleanerAnimator");
  engine::RegisterComponent<CleanerBasePoint>("CleanerBasePoint");
  engine::RegisterComponent<CleanerUpgrader>("CleanerUpgrader");
  engine::RegisterComponent<CleaningManager>("CleaningManager");
  engine::RegisterComponent<Concierge>("Concierge");
  engine::RegisterComponent<ParkerUpgrader>("ParkerUpgrader");
  engine::RegisterComponent<PoolCleaner>("PoolCleaner");
  // Has its own entry although it adds no fields to CleanerBasePoint, because its Initialize picks
  // another level table and needs no hallway.
  engine::RegisterComponent<PoolCleanerBase>("PoolCleanerBase");
  // Differs from CleanerUpgrader in Start alone, which expects a PoolCleaner and emits another
  // event.
  engine::RegisterComponent<PoolCleanerUpgrader>("PoolCleanerUpgrader");
  engine::RegisterComponent<ReceptionUpgrader>("ReceptionUpgrader");
  engine::RegisterComponent<Supplier>("Supplier");
  engine::RegisterComponent<SupplierAnimator>("SupplierAnimator");
  engine::RegisterComponent<SupplierBase>("SupplierBase");
  engine::RegisterComponent<SupplierUpgrader>("SupplierUpgrader");
  engine::RegisterComponent<SupplyManager>("SupplyManager");
  engine::RegisterComponent<Waiter>("Waiter");
  engine::RegisterComponent<WaiterBase>("WaiterBase");
  engine::RegisterComponent<WaiterUpgrader>("WaiterUpgrader");
  engine::RegisterComponent<WorkerSkinHandler>("WorkerSkinHandler");
}

}  // namespace game
