#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::gift_a_day {

/// Brings the first gift, and says that there is one each day.
class MarathonTutorial : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

}  // namespace game::gift_a_day
