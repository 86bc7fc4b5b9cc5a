#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::battle_pass {

/// Leads to the pass when it has its first reward, and lets the player take that.
class PassLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::battle_pass
