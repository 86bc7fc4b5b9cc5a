#pragma once

#include "hotel/ConditionTracker.h"
#include "hotel/tutorial/HotelTutorialState.h"

namespace game {

/// Brings the goal button, and waits for the player to press it.
class GoalButtonUse : public HotelTutorialState {
 public:
  void Initialize() override;
  void Deinitialize(bool completed) override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool CanLaunch() const override;

 private:
  std::shared_ptr<ConditionTracker> _conditionTracker;
};

}  // namespace game
