#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::grand_opening {

/// Leads to the first prize of the event, and shows where the rest is explained.
class OpeningLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  /// True when a remote value starts the event anew in each run of the game, for a review that needs no lesson.
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::grand_opening
