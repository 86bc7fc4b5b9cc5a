#include <doctest/doctest.h>

#include <algorithm>

#include "hotel/DeveloperOptions.h"
#include "hotel/Reminders.h"
#include "tests/support/StartedGame.h"

using namespace game;

TEST_CASE("who is away hears of quests, and of the grand opening's last day and next start") {
  tests::StartedGame game({}, R"({"IsCascadingAwardsEnabled": 1, "CascadingEventTimeInMinutes": 4320,
                                  "CascadingEventRestartTimeInMinutes": 600})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto delayOf = [](const char* id) {
    const auto reminders = FindReminders();
    const auto found = std::ranges::find(reminders, id, &Reminder::id);
    return found == reminders.end() ? -1 : found->minDelay;
  };
  CHECK(delayOf("notification_dailytask_start") == -1);
  CHECK(delayOf("notification_cascade_finish") == -1);
  FindDeveloperOption("CompleteTutorial").Press(0);
  FindDeveloperOption("StartCascadingEvent").Press(0);
  CHECK(delayOf("notification_dailytask_start") == 0);
  CHECK(delayOf("notification_cascade_finish") == 4320 - 1440);
  FindDeveloperOption("FinishCascadingEvent").Press(0);
  CHECK(delayOf("notification_cascade_finish") == -1);
}
