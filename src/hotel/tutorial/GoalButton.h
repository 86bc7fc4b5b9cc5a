#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

/// The player asks what to do next.
struct ShowCurrentGoalEvent {};

/// The button on the HUD that shows the next goal. It is there once the player has learned what it does.
class GoalButton : public engine::Component {
 public:
  engine::Ref<engine::Node> TutorialTransformPoint;  // where the hand presses

  static void Describe(engine::Fields<GoalButton>& fields) {
    fields.Add<&GoalButton::TutorialTransformPoint>("tutorialTransformPoint");
  }
  void OnCreated() override;
  void Show();
};

}  // namespace game
