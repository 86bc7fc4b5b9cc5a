#pragma once

#include "economy/StaffIds.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

/// Brings one more receptionist to the desks with each level.
class ReceptionUpgrader : public BaseUpgrader {
 public:
  static void Describe(engine::Fields<ReceptionUpgrader>& fields) { fields.Inherit<BaseUpgrader>(); }
  bool IsFullyUpgraded() const override;

 protected:
  void UpgradeActions(bool isImmediate, bool force) override;

 private:
  void Appear(ConciergeId id);
};

/// Saves that he was hired, and puts him at his desk at once.
void BuyConcierge(ConciergeId id);

}  // namespace game
