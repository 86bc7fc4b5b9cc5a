#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::builder {

/// When the first room goes short of water or electricity: leads to the stations, where the player builds one as a
/// gift.
class StationLesson : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  /// Who builds already knows how.
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

/// With the popup that sums it up.
void RegisterStationLesson();

}  // namespace game::builder
