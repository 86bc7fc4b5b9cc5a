#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::hotel_stats {

/// In a later hotel, once the first one can start anew: leads up to it, and to the button that does it.
class PrestigeLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  /// Who has done it already knows how.
  bool IsFinished() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::hotel_stats
