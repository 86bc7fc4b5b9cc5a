#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::daily_quests {

/// Points at the quests' button on the HUD, once there are quests.
class QuestsButtonUse : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool CanLaunch() const override;
};

}  // namespace game::daily_quests
