#pragma once

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/assets/Assets.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

/// Hires people and trains them. Each level either brings new ones to the next places, or teaches all who are there.
/// The camera flies to each of them, and the level rises when the last one has had his turn.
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
  /// How many there are after a step; step 0 leads to level 1.
  virtual int CrewSize(int) const { return 1; }
  virtual void Start(engine::Node&, int /*place*/) {}
  /// `skinLevel` counts the trainings.
  virtual void Train(engine::Node&, int /*step*/, int /*skinLevel*/, bool /*useVfx*/) {}
  virtual void SaveLevel(int) {}

  /// What the balance says of a step; what it says last holds for all further ones.
  template <class Row>
  static const Row& RowOf(const std::vector<Row>& levels, int step) {
    if (levels.empty()) throw std::runtime_error("the hotel's balance has no levels for its staff");
    return levels[std::min<std::size_t>(step, levels.size() - 1)];
  }

  void LaunchStars(bool isImmediate, bool force) override;
  void UpgradeActions(bool isImmediate, bool force) override;
  void PlayMusic() override;
  FloorZoneType NextZoneType() const override;

  std::vector<engine::Ref<engine::Node>> workers;  // by place

 private:
  struct Turn {
    int first = 0, end = 0;  // the places whose turn it is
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
