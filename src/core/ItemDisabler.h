#pragma once

#include "core/ICondition.h"
#include "engine/scene/Node.h"

namespace game {

/// Hides a part of the scene until a condition holds, then removes itself.
class ItemDisabler : public engine::Component {
 public:
  engine::Ref<engine::Node> rootForDisable;
  std::shared_ptr<ICondition> condition;

  static void Describe(engine::Fields<ItemDisabler>& fields);
  void OnEnabled() override;
  void OnStarted() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  float _currentTime = 0;  // seconds until the condition is checked again
};

}  // namespace game
