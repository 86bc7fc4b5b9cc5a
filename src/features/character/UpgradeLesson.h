#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::character {

/// Leads to the character, and to its first level, which costs nothing. Tokens stay hidden until then.
class UpgradeLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::character
