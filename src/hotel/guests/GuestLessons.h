#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game {

/// Brings the first special guest, and shows the player where to meet him.
class VipServe : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

/// The lesson about the first wish: whose it is, where the item lies, and the button that shows both.
class SpecialGuestServe : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool CanLaunch() const override;
};

}  // namespace game
