#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game {

/// Shows the goal button for the first time, and waits for the player to press it.
class GoalButtonUse : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool CanLaunch() const override { return _isUnlocked; }

 private:
  engine::Task<> Unlock();

  bool _isUnlocked = false;
};

}  // namespace game
