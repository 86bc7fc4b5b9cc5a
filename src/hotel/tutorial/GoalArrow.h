#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

/// Points from the edge of the screen to what the player can buy next, while that is out of the picture; its own
/// rectangle is where it may lie. It comes together with the goal button. While a lesson teaches, it points to the
/// lesson's arrow.
class GoalArrow : public engine::Component {
 public:
  static constexpr engine::LatePhase kLatePhase = engine::LatePhase::Widgets;

  engine::Ref<engine::Node> arrow;  // with the goal's sign
  engine::Ref<engine::Node> tip;    // turned to the goal; looks up

  static void Describe(engine::Fields<GoalArrow>& fields);
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Node> _goal;
  float _untilSearch = 0;  // seconds
};

}  // namespace game
