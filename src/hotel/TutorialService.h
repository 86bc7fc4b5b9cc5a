#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "engine/base/Mortal.h"

namespace game {

// clang-format off
/// The steps in which the game is explained; stored by number.
#define TUTORIAL_STATES(X)                                                                                             \
  X(None, 0) X(FirstCustomerServe, 1) X(BuyNewRoom, 3) X(SecondCustomerServe, 4) X(ToiletFill, 5) X(VipServe, 6)       \
  X(SpecialGuestServe, 7) X(GoalButtonUse, 8) X(SecondHotelShow, 9) X(VendingServe, 10) X(PoolTowelsServe, 11)         \
  X(PrestigeUpgrade, 12) X(QuestsButtonUse, 13) X(BuilderTutorial, 14) X(BattlePassUse, 15) X(PiggyBankShow, 16)       \
  X(PlayerUpgrade, 17) X(CascadingAwardsStart, 18) X(MobCatchEvent, 19) X(MarathonPopup, 20) X(EventLeaderboard, 21)   \
  X(EventLottery, 22) X(DailyBankBonus, 23) X(ResourceZoneUnlockShowTutorial, 24)                                      \
  X(ResourceZoneUnlockPopupShowTutorial, 25)
// clang-format on
ENGINE_ENUM(TutorialStateNew, TUTORIAL_STATES)

/// Nobody is taught anything yet: no step ever runs, and all count as done, so that nothing waits for them. The steps
/// themselves will replace this.
class TutorialService : public engine::Mortal {
 public:
  engine::Event<TutorialStateNew> OnTutorialMainPartCompleted;

  bool WasTutorialCompleted(TutorialStateNew) const { return true; }
  TutorialStateNew CurrentTutorialState() const { return TutorialStateNew::None; }
};

}  // namespace game
