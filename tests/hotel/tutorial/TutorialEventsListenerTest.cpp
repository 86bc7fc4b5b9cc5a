/*
 * Feeds game events and direct reports of states to a tutorial listener and compares the published
 * steps and the stored list with fixed texts. The helper rebuilds its text from all recent reports
 * at each call, so an expectation includes the steps reported before and not just the new ones.
 */
#include "hotel/tutorial/TutorialEventsListener.h"

#include <doctest/doctest.h>

#include "economy/CurrencyEvents.h"
#include "engine/prefs/Preferences.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"

using namespace game;
using Steps = TutorialEventsListener::TutorialStates;
using Type = TutorialEventsListener::TutorialType;

TEST_CASE("the steps of a new player are reported once, with their names and numbers") {
  tests::Inn inn;
  std::string told;
  const auto listen = [&] {
    told.clear();
    for (const kit::Report& report : inn.kit.publisher.RecentReports()) {
      if (report.name == "tutorial_step") told += report.texts[0] + "/" + report.texts[1] + " ";
    }
    return told;
  };
  CHECK(listen() == "first/game_load ");  // by the service
  TutorialEventsListener steps;
  steps.SetSession(*inn.session);
  // The first two events come twice but may be reported once. The order is active in the first
  // round and no longer in the second, so its whole course is played.
  for (int i = 0; i < 2; ++i) {
    The<GameEventSystem>().Emit(CurrencyChangeEvent{.place = "reception"});
    FindUpgrader(*inn.session, "Zone_1.Room_02")->Upgrade(false, false);
    The<GameEventSystem>().Emit(RestaurantOrderStateEvent{.isActive = i == 0});
  }
  CHECK(listen() ==
        "first/game_load first/reception_money_collect first/first_room_build first/restaurant_first_order_complete ");
  steps.TrackNewState(Type::Character, Steps::character_tutorial_started);
  steps.TrackNewState(Type::Character, Steps::tap_character);
  // The reset takes the numbering of this type back to the start, so tap_perk is 010 again after
  // 020.
  steps.ResetTutorial(Type::Character);
  steps.TrackNewState(Type::Character, Steps::tap_perk);
  steps.TrackNewState(Type::Zone_Unlock, Steps::info_shown);
  CHECK(
      listen().ends_with("character/010_character_tutorial_started character/020_tap_character "
                         "character/010_tap_perk zone_unlock/030_info_shown "));
  // The two Character steps from before the reset are missing here, though they were reported;
  // tap_perk came after it and stays.
  CHECK(
      inn.run.app.preferences.GetText("sent_tutorial_states") ==
      R"(["game_load","reception_money_collect","first_room_build","restaurant_first_order_complete","tap_perk","info_shown"])");
}
