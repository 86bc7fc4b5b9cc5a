#include "hotel/staff/StaffTypes.h"

#include "hotel/staff/Cleaner.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "hotel/staff/CleaningManager.h"
#include "hotel/staff/Concierge.h"
#include "hotel/staff/ParkerUpgrader.h"
#include "hotel/staff/ReceptionUpgrader.h"
#include "hotel/staff/Supplier.h"
#include "hotel/staff/SupplierBase.h"
#include "hotel/staff/SupplierUpgrader.h"
#include "hotel/staff/SupplyManager.h"
#include "hotel/staff/WorkerAnimators.h"
#include "hotel/staff/WorkerSkinHandler.h"

namespace game {

void RegisterStaffTypes() {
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

}  // namespace game
