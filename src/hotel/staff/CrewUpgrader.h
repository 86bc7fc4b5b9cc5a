/*
 * Holds what the hiring of suppliers and waiters has in common. CrewUpgrader handles wait points,
 * training and saving, and a subclass adds the event that announces its kind of worker.
 */
#pragma once

#include "economy/balance/RemoteData.h"
#include "hotel/staff/WorkerUpgrader.h"

namespace game {
class Carrier;

/// Hires people who carry goods, and teaches them to walk faster and to carry more.
class CrewUpgrader : public WorkerUpgrader {
 public:
  struct CrewUpgradeData : BaseUpgradeData {
    // One row for each step, with the crew's size, speed and capacity.
    std::vector<SupplierUpgradeData> levels;
  };

 protected:
  engine::Node& WaitPoint(int place) const override;
  // The size comes from the row, so a step can bring in people as well as train them.
  int CrewSize(int step) const override { return Level(step).amount; }
  void Start(engine::Node& worker, int place) override;
  void Train(engine::Node& worker, int step, int skinLevel, bool useVfx) override;
  void SaveLevel(int level) override;
  // Called at the end of Start, when the carrier is already initialized.
  virtual void Announce(Carrier& carrier) = 0;

 private:
  const SupplierUpgradeData& Level(int step) const;
};

class SupplierUpgrader : public CrewUpgrader {
 public:
  static void Describe(engine::Fields<SupplierUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

 protected:
  void Announce(Carrier& carrier) override;
};

class WaiterUpgrader : public CrewUpgrader {
 public:
  static void Describe(engine::Fields<WaiterUpgrader>& fields) { fields.Inherit<WorkerUpgrader>(); }

 protected:
  void Announce(Carrier& carrier) override;
};

}  // namespace game
