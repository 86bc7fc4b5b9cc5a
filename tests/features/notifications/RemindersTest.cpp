/*
 * Checks what the game plans and reports about notifications while the player is away, and which
 * reminders fit his present state. The first test pauses a game, clicks one of its notes and then
 * starts a second game on the same folder three days later, reading the publisher's reports each
 * time. The second asks FindReminders again after each change made through developer options.
 */
#include <doctest/doctest.h>

#include <algorithm>

#include "hotel/DeveloperOptions.h"
#include "hotel/Reminders.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;

TEST_CASE("the publisher hears which notifications came, and which one has brought the player back") {
  const char* const remote = R"({"Notifications": "[{\"ID\": \"notification_default\", \"IsRepeat\": 1, )"
                             R"(\"ImageID\": \"icon_push\", \"TitleText\": \"title_3\", \"BodyText\": \"text_4\"}]"})";
  const tests::TemporaryFolder save;
  // Collects the reports of one name in their order, each as its tag, a space and its first text,
  // so a single comparison covers both.
  const auto told = [](const tests::StartedGame& game, const char* name) {
    std::vector<std::string> texts;
    for (const kit::Report& report : game.kit.publisher.RecentReports()) {
      if (report.name == name) texts.push_back(report.tag + " " + report.texts[0]);
    }
    return texts;
  };
  {
    tests::StartedGame game(save.path, remote);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    // The notes are scheduled when the app is paused, so this must come before they are counted.
    game.app.SetPaused(true);
    const auto& notes = game.kit.notifications.Scheduled();
    REQUIRE(notes.size() == 8);
    // The second note, at index 1, is reported as slot 2, since the report counts from one.
    game.kit.notifications.OnClicked.Raise(notes[1].id);
    game.Step(2);
    const auto starts = told(game, "notification_start");
    REQUIRE(starts.size() == 1);
    // Only the beginning is compared, up to the hour. The names arrive without their prefix:
    // title_3 as 3 and text_4 as 4.
    CHECK(starts[0].starts_with(R"(notification_default {"ID":null,"icon_id":"icon_push","title_id":"3",)"
                                R"("description_id":"4","slot_number":2,"sent_time":"2026-01-05T18:00:)"));
  }
  tests::StartedGame game(save.path, remote,
                          [](tests::StartedGame& later) { later.Skip(engine::TimeSpan::FromDays(3)); });
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto sent = told(game, "notification_sent");
  CHECK(sent.size() == 4);
  CHECK(std::ranges::all_of(sent, [](const std::string& text) {
    return text.ends_with(R"("allow_notifications":1})");  // he has answered at the first start
  }));
}

TEST_CASE("an absent player is reminded of quests, and of the last day of the grand opening") {
  tests::StartedGame game({}, R"({"IsCascadingAwardsEnabled": 1, "CascadingEventTimeInMinutes": 4320,
                                  "CascadingEventRestartTimeInMinutes": 600})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Asks for the reminders anew on each call, so it shows the state of that moment. It gives -1
  // when there is none of this name, which keeps that apart from a delay of 0.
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
  // The event lasts 4320 minutes and its last day begins 1440 before the end, so the reminder
  // waits 2880 minutes.
  CHECK(delayOf("notification_cascade_finish") == 4320 - 1440);
  FindDeveloperOption("FinishCascadingEvent").Press(0);
  CHECK(delayOf("notification_cascade_finish") == -1);
}
