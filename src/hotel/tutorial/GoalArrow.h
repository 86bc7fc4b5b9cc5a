#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

/// Points from the edge of the screen to what the player can buy next, while that is out of sight; the node's own
/// rectangle bounds where the arrow may lie. It works once the player has the goal button; during any lesson it points
/// to the lesson's arrow.
class GoalArrow : public engine::Component {
 public:
  static constexpr engine::LatePhase kLatePhase = engine::LatePhase::Widgets;

  engine::Ref<engine::Node> arrow;  // carries the goal icon
  engine::Ref<engine::Node> tip;    // rotated towards the goal; drawn pointing up

  static void Describe(engine::Fields<GoalArrow>& fields);
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::Node> _goal;
  float _untilSearch = 0;  // seconds
};

}  // namespace game
