#include "staff/StaffTypes.h"

#include "staff/CleanerBasePoint.h"
#include "staff/CleaningManager.h"
#include "staff/Concierge.h"
#include "staff/SupplyManager.h"

namespace staff {

void RegisterStaffTypes() {
  engine::RegisterComponent<CleanerBasePoint>("CleanerBasePoint");
  engine::RegisterComponent<CleaningManager>("CleaningManager");
  engine::RegisterComponent<Concierge>("Concierge");
  engine::RegisterComponent<SupplyManager>("SupplyManager");
}

}  // namespace staff
