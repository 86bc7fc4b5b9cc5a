#pragma once

#include "hotel/staff/WorkerUpgrader.h"

namespace game {

/// Hires who serves at the parking or the bar.
class ParkerUpgrader : public WorkerUpgrader {
 public:
  static void Describe(engine::Fields<ParkerUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

 protected:
  engine::Node& WaitPoint(int place) const override;
};

}  // namespace game
