#pragma once

#include "progression/BaseUpgrader.h"
#include "staff/StaffIds.h"

namespace staff {

/// Brings one more receptionist to the desks with each level.
class ReceptionUpgrader : public progression::BaseUpgrader {
 public:
  static void Describe(engine::Fields<ReceptionUpgrader>& fields) { fields.Inherit<BaseUpgrader>(); }
  bool IsFullyUpgraded() const override;

 protected:
  void UpgradeActions(bool isImmediate, bool force) override;

 private:
  void Appear(ConciergeId id);
};

}  // namespace staff
