#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game {

/// Brings the goal button, and waits for the player to press it.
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
