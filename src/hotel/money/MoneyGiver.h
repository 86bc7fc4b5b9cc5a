#pragma once

#include "economy/Currency.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Ease.h"

namespace game {

/// Shows how the player pays: bills fly from him to the place where he pays. They are worth nothing.
class MoneyGiver : public engine::Component {
 public:
  engine::Ref<engine::Node> moneySpawnPosition;
  float heightAddition = 0.4f;  // metres that each bill first hops up
  float flightDuration = 0.55f, flightDurationDelta = 0.2f;
  float moneySpawnRate = 0.1f;
  engine::vec2 rotationDelta{80, 240}, rotationAngleX{-30, 30};
  engine::Curve heightCurve1, heightCurve2, xzCurve, scaleCurve;

  static void Describe(engine::Fields<MoneyGiver>& fields);

  /// Nothing flies for a currency that has no bills.
  void CreateMoneyVfx(engine::Node& target, game::Currency currency);
  void StopVfx() { _target = nullptr; }
  bool InProcess() const { return static_cast<bool>(_target); }

  void OnUpdate() override;

 private:
  void Launch();

  engine::Ref<engine::Node> _target;
  std::shared_ptr<engine::Prefab> _bill;
  float _currentSpawnTimer = 0;
};

}  // namespace game
