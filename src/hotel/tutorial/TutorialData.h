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
  int priority = 1;          // a lesson with a higher priority interrupts this one
  bool isRenewable = false;  // comes back later when another took over before its main part was done
  bool canWait = false;      // begins only in a calm moment
  float calm = -1;           // seconds without an interruption before it may begin; below 0: the usual pause
  float afterLesson = 0;     // seconds after the last lesson before it may begin
  bool isOffer = false;      // counts as an offer, and begins only when an offer is due

  static void Describe(engine::Fields<TutorialStateInfo>& fields);
};

/// A group of lessons: a player who knows one needs none of the others.
struct TutorialChunk {
  std::vector<TutorialStateNew> states;
  static void Describe(engine::Fields<TutorialChunk>& fields);
};

/// content/config/TutorialData.json
struct TutorialData {
  std::vector<TutorialStateInfo> states;  // when none has asked to begin, the first of these that can does
  std::vector<TutorialChunk> tutorialStatesChunks;

  static void Describe(engine::Fields<TutorialData>& fields);
};

}  // namespace game
