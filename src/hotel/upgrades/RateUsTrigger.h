#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {
class BaseUpgrader;

/// Asks the player to rate the game when the upgrader on the same node reaches `level` by a purchase.
class RateUsTrigger : public engine::Component {
 public:
  int level = 0;

  static void Describe(engine::Fields<RateUsTrigger>& fields) { fields.Add<&RateUsTrigger::level>("level"); }
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  static void ShowRateUs();

 private:
  void TargetItem_OnItemLevelChanged(int newLevel, bool isForce);
  engine::Ref<BaseUpgrader> _targetItem;
};

}  // namespace game
