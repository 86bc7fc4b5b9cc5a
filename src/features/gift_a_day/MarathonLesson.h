#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::gift_a_day {

/// Presents the first gift, and explains that there is one each day.
class MarathonTutorial : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

}  // namespace game::gift_a_day
