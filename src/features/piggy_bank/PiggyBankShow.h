#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::piggy_bank {

/// Presents the bank once it is unlocked; its first period begins with this.
class PiggyBankShow : public HotelTutorialState {
 public:
  void Initialize() override;
  bool CanLaunch() const override;
  engine::Task<> Enter(TutorialStage& stage) override;
};

}  // namespace game::piggy_bank
