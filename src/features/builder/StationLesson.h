#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::builder {

/// Starts when the first room goes short of water or electricity: leads to the stations, where the player builds one
/// for free.
class StationLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  /// Whoever has begun to build already knows how.
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

/// Also registers the popup that sums up the lesson.
void RegisterStationLesson();

}  // namespace game::builder
