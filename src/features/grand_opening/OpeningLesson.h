#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::grand_opening {

/// Leads to the first prize of the event, and shows where the rest is explained.
class OpeningLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  /// Who only looks at the event for a review does without.
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::grand_opening
