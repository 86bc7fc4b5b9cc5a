#pragma once

#include "hotel/tutorial/HotelTutorialState.h"

namespace game::daily_bonus {

/// Leads to the first free gift in the shop.
class DailyBankBonusTutorial : public HotelTutorialState {
 public:
  void Initialize() override;
  engine::Task<> Enter(TutorialStage& stage) override;
  bool IsFinished() const override;
  bool CanLaunch() const override;
};

}  // namespace game::daily_bonus
