#pragma once

#include "economy/balance/RemoteData.h"
#include "hotel/staff/WorkerUpgrader.h"

namespace game {

class Cleaner;

/// Hires the cleaner of a hallway, who walks and cleans faster with each further level.
class CleanerUpgrader : public WorkerUpgrader {
 public:
  struct CleanerUpgradeData : BaseUpgradeData {
    std::vector<CleanerUpgradeSpeedData> levels;
  };

  static void Describe(engine::Fields<CleanerUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

  game::Cleaner* Cleaner() const;

 protected:
  engine::Node& WaitPoint(int place) const override;
  void Start(engine::Node& worker, int place) override;
  void Train(engine::Node& worker, int step, int skinLevel, bool useVfx) override;
  void SaveLevel(int level) override;
};

/// The same for a resting room.
class PoolCleanerUpgrader : public CleanerUpgrader {
 public:
  static void Describe(engine::Fields<PoolCleanerUpgrader>& fields) { fields.Inherit<CleanerUpgrader>(); }

 protected:
  void Start(engine::Node& worker, int place) override;
};

}  // namespace game
