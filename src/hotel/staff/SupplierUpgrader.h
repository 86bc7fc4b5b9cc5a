#pragma once

#include "economy/balance/RemoteData.h"
#include "hotel/staff/WorkerUpgrader.h"

namespace game {

/// Hires the suppliers of a storage room, and teaches them to walk faster and to carry more.
class SupplierUpgrader : public WorkerUpgrader {
 public:
  struct SupplierUpgradeData : BaseUpgradeData {
    std::vector<game::SupplierUpgradeData> levels;
  };

  static void Describe(engine::Fields<SupplierUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

 protected:
  engine::Node& WaitPoint(int place) const override;
  int CrewSize(int step) const override { return Level(step).amount; }
  void Start(engine::Node& worker, int place) override;
  void Train(engine::Node& worker, int step, int skinLevel, bool useVfx) override;
  void SaveLevel(int level) override;

 private:
  const game::SupplierUpgradeData& Level(int step) const;
};

}  // namespace game
