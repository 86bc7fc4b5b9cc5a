#pragma once

#include "hotel/staff/WorkerUpgrader.h"

namespace game {

/// Hires the parking attendant or the barman.
class ParkerUpgrader : public WorkerUpgrader {
 public:
  static void Describe(engine::Fields<ParkerUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

 protected:
  engine::Node& WaitPoint(int place) const override;
};

}  // namespace game
