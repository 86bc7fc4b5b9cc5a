/*
 * Registers the staff components with the engine, each under a fixed name. Shared bases such as
 * CleaningWorker, which is abstract, and WorkerUpgrader are not listed; the concrete classes stand
 * for them.
 */
#include "staff/StaffTypes.h"

#include "staff/Cleaner.h"
#include "staff/CleanerBasePoint.h"
#include "staff/CleanerUpgrader.h"
#include "staff/CleaningManager.h"
#include "staff/Concierge.h"
#include "staff/ParkerUpgrader.h"
#include "staff/ReceptionUpgrader.h"
#include "staff/Supplier.h"
#include "staff/SupplierBase.h"
#include "staff/SupplierUpgrader.h"
#include "staff/SupplyManager.h"
#include "staff/WorkerAnimators.h"
#include "staff/WorkerSkinHandler.h"

namespace staff {

void RegisterStaffTypes() {
  // The name is a plain string apart from the class, so renaming the class does not change it.
  // Whatever looks a component up by name depends on the string staying the same. A new staff
  // component needs its own line here.
  engine::RegisterComponent<Cleaner>("Cleaner");
  engine::RegisterComponent<CleanerAnimator>("CleanerAnimator");
  engine::RegisterComponent<CleanerBasePoint>("CleanerBasePoint");
  engine::RegisterComponent<CleanerUpgrader>("CleanerUpgrader");
  engine::RegisterComponent<CleaningManager>("CleaningManager");
  engine::RegisterComponent<Concierge>("Concierge");
  engine::RegisterComponent<ParkerUpgrader>("ParkerUpgrader");
  engine::RegisterComponent<ReceptionUpgrader>("ReceptionUpgrader");
  engine::RegisterComponent<Supplier>("Supplier");
  engine::RegisterComponent<SupplierAnimator>("SupplierAnimator");
  engine::RegisterComponent<SupplierBase>("SupplierBase");
  engine::RegisterComponent<SupplierUpgrader>("SupplierUpgrader");
  engine::RegisterComponent<SupplyManager>("SupplyManager");
  engine::RegisterComponent<WorkerSkinHandler>("WorkerSkinHandler");
}

}  // namespace staff
