#pragma once

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/assets/Assets.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

/// Hires people and trains them. Each level either hires new ones, or trains all who are there. The camera shows each
/// of them, and the level rises after the last.
class WorkerUpgrader : public BaseUpgrader {
 public:
  std::vector<engine::Ref<engine::Node>> itemsToEnable, itemsToDisable;  // from level 1 on
  engine::PrefabRef workerAsset;
  /// The zone's picture for a level that brings more people to a crew.
  FloorZoneType amountUpdateType = FloorZoneType::None;

  static void Describe(engine::Fields<WorkerUpgrader>& fields);
  void OnCreated() override { ShowHired(false); }

  bool IsFullyUpgraded() const override;
  void Initialize(std::shared_ptr<BaseUpgradeData> upgradeData) override;
  void Deinitialize() override;
  void Upgrade(bool isImmediate, bool force) override;

 protected:
  virtual engine::Node& WaitPoint(int place) const = 0;
  /// How many workers there are after a step; step 0 leads to level 1.
  virtual int CrewSize(int) const { return 1; }
  virtual void Start(engine::Node&, int /*place*/) {}
  /// `skinLevel` is 1 before the first training, and rises with each.
  virtual void Train(engine::Node&, int /*step*/, int /*skinLevel*/, bool /*useVfx*/) {}
  virtual void SaveLevel(int) {}

  /// The balance's row for a step; the last row holds for all further steps.
  template <class Row>
  static const Row& RowOf(const std::vector<Row>& levels, int step) {
    if (levels.empty()) throw std::runtime_error("the hotel's balance has no levels for its staff");
    return levels[std::min<std::size_t>(step, levels.size() - 1)];
  }

  void LaunchStars(bool isImmediate, bool force) override;
  void UpgradeActions(bool isImmediate, bool force) override;
  void PlayMusic() override;
  FloorZoneType NextZoneType() const override;

  std::vector<engine::Ref<engine::Node>> workers;  // indexed by place, as in `WaitPoint`

 private:
  struct Turn {
    int first = 0, end = 0;  // the workers whom this level hires or trains, by place
    int skinLevel = 1;
  };

  Turn TurnOf(int step) const;
  bool BringsPeople(int step) const;
  void HandleWorker(int step, int place, bool isImmediate);
  engine::Node& Hire(int place, bool isImmediate);
  void ShowHired(bool isHired);
  void Events_Listener(const IEvent& evt);
  void ApplySpeedScaler(engine::Node& worker) const;

  std::shared_ptr<engine::Prefab> _model;
  float _speedScaler = 1;
};

}  // namespace game
