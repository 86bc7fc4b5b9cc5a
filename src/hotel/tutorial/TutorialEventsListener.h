#pragma once

#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "core/PrefsValues.h"
#include "engine/base/Enum.h"

namespace game {
class GameSession;
class Touch2DEvent;
struct ItemTransferEvent;
struct ItemUpgradeEvent;

/// Reports to the publisher how far a new player gets, most steps only once. Reports and saved games contain the names
/// below, so these must never change. The steps of one lesson must keep their order, with consecutive numbers.
class TutorialEventsListener : public engine::Mortal {
 public:
#define TUTORIAL_REPORTS(X) \
  X(None, 0) X(First, 1) X(Supply_Tutorial, 2) X(Battle_Pass, 3) X(Piggy_Bank, 4) X(Character, 5) X(Zone_Unlock, 6)
  ENGINE_NESTED_ENUM(TutorialType, TUTORIAL_REPORTS)
  // clang-format off
#define TUTORIAL_STEPS(X)                                                                                              \
  X(None, 0) X(game_load, 1) X(player_move, 2) X(reception_approach, 3) X(reception_money_collect, 4)                  \
  X(one_arrow_clear, 5) X(arrows_clear, 6) X(first_room_build, 7) X(cleaner_hire, 8) X(toilet_build, 9)                \
  X(toilet_paper_collect, 10) X(toilet_paper_fill, 11) X(room_upgrade, 12) X(receptionist_hire, 13)                    \
  X(parking_build, 14) X(supplier_hire, 15) X(new_hotel_unlock, 16) X(restaurant_build, 17)                            \
  X(restaurant_first_order_complete, 18) X(battle_pass_highlighted, 19) X(battle_pass_popup_open, 20)                  \
  X(battle_pass_reward_claimed, 21) X(piggy_bank_show, 22) X(piggy_bank_tooltip_close, 23)                             \
  X(Tutorial_Started, 100) X(Tap_Go, 101) X(Tap_On_Building_Bubble, 102) X(Tap_Build, 103) X(Tap_Skip, 104)            \
  X(Map_Closed, 105) X(Tutorial_PopUp_Shown, 106)                                                                      \
  X(character_tutorial_started, 150) X(tap_character, 151) X(tap_character_upgrade, 152) X(show_character_info, 153)   \
  X(tap_perk, 154) X(zone_tutorial_started, 170) X(zone_unlock, 171) X(info_shown, 172)
  // clang-format on
  ENGINE_NESTED_ENUM(TutorialStates, TUTORIAL_STEPS)

  /// Reports the first start of the game, and then the first touch.
  TutorialEventsListener();

  /// Follows what happens in this hotel.
  void SetSession(GameSession& session);

  void TrackNewState(TutorialType type, TutorialStates state);
  /// `amountLeft`: spots still to be cleaned in the first room.
  void TrackTutorialArrows(int amountLeft);
  void TrackNewHotel() { TrackOnce(TutorialStates::new_hotel_unlock); }
  /// Lets the steps of this kind be reported again.
  void ResetTutorial(TutorialType type);

 private:
  void Events_Listener(const IEvent& evt);
  void ItemUpgraded(const ItemUpgradeEvent& evt);
  void ItemTransferred(const ItemTransferEvent& evt);
  void InputManager_OnTouchDown(const Touch2DEvent& touch);
  /// False when it was reported before.
  bool TrackOnce(TutorialStates state);
  bool WasSent(TutorialStates state) const;
  std::string Prefix(TutorialType type, TutorialStates state) const;

  PrefsJson<std::vector<std::string>> _sentStates;
  engine::Ref<GameSession> _session;
};

}  // namespace game
