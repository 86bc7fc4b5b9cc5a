#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::hotel_stats {

/// In a later hotel, once the first one is ready for its prestige: leads the player to the world above the hotels, to
/// the first hotel there, and to its prestige button.
class PrestigeLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  /// Once the first hotel has had a prestige, the player needs no lesson.
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::hotel_stats
