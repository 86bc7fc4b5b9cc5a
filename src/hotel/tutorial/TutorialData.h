#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "engine/data/Fields.h"

namespace game {

/// The lessons in which the game is explained; stored by number.
// clang-format off
#define TUTORIAL_STATES(X)                                                                                             \
  X(None, 0) X(FirstCustomerServe, 1) X(BuyNewRoom, 3) X(SecondCustomerServe, 4) X(ToiletFill, 5) X(VipServe, 6)       \
  X(SpecialGuestServe, 7) X(GoalButtonUse, 8) X(SecondHotelShow, 9) X(VendingServe, 10) X(PoolTowelsServe, 11)         \
  X(PrestigeUpgrade, 12) X(QuestsButtonUse, 13) X(BuilderTutorial, 14) X(BattlePassUse, 15) X(PiggyBankShow, 16)       \
  X(PlayerUpgrade, 17) X(CascadingAwardsStart, 18) X(MobCatchEvent, 19) X(MarathonPopup, 20) X(EventLeaderboard, 21)   \
  X(EventLottery, 22) X(DailyBankBonus, 23) X(ResourceZoneUnlockShowTutorial, 24)                                      \
  X(ResourceZoneUnlockPopupShowTutorial, 25)
// clang-format on
ENGINE_ENUM(TutorialStateNew, TUTORIAL_STATES)

struct TutorialStateInfo {
  TutorialStateNew state = TutorialStateNew::None;
  int priority = 1;          // a larger one takes over
  bool isRenewable = false;  // taken over before its main part was done, it comes back later
  bool canWait = false;      // for a calm moment
  float calm = -1;           // so many seconds after whatever came last; the usual ones unless set
  float afterLesson = 0;     // and after the last lesson
  bool isOffer = false;      // and for one in which something may be offered

  static void Describe(engine::Fields<TutorialStateInfo>& fields);
};

/// Lessons of which the player needs only one.
struct TutorialChunk {
  std::vector<TutorialStateNew> states;
  static void Describe(engine::Fields<TutorialChunk>& fields);
};

/// content/config/TutorialData.json
struct TutorialData {
  std::vector<TutorialStateInfo> states;  // the first that can begin comes first when none has asked to
  std::vector<TutorialChunk> tutorialStatesChunks;

  static void Describe(engine::Fields<TutorialData>& fields);
};

}  // namespace game
