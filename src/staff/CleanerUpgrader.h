#pragma once

#include "staff/WorkerUpgrader.h"
#include "startup/RemoteData.h"

namespace staff {

class Cleaner;

/// Hires the cleaner of a hallway, who walks and cleans faster with each further level.
class CleanerUpgrader : public WorkerUpgrader {
 public:
  struct CleanerUpgradeData : BaseUpgradeData {
    std::vector<startup::CleanerUpgradeSpeedData> levels;
  };

  static void Describe(engine::Fields<CleanerUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

  staff::Cleaner* Cleaner() const;

 protected:
  engine::Node& WaitPoint(int place) const override;
  void Start(engine::Node& worker, int place) override;
  void Train(engine::Node& worker, int step, int skinLevel, bool useVfx) override;
  void SaveLevel(int level) override;
};

}  // namespace staff
