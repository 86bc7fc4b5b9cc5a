/*
 * Checks when a new day begins, when a deadline is over, and that turning the clock back and forth
 * gains nothing. The first test starts on the device's time and then lets a server answer with a
 * time one second before a day's turn, so the same moment belongs to different days depending on
 * the hour at which each kind begins.
 */
#include "core/Today.h"

#include <doctest/doctest.h>

#include "core/Deadline.h"
#include "core/ServerTimeService.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"

using namespace game;
using engine::Date;
using engine::TimeSpan;

TEST_CASE("each kind of day begins at its own hour, by its own clock") {
  tests::TestRun run;  // the device says noon, 5 January 2026
  const auto settings = std::make_shared<NetworkTimeData>(NetworkTimeData{true, {"server"}, {}});
  const auto answer = [](const std::string&, double) {
    engine::Completion<engine::WebAnswer> answer;
    answer.Set({.status = 200, .text = R"({"timestamp": 1767686399})"});  // a second before 8:00, 6 January 2026
    return answer;
  };
  tests::Provide<ServerTimeService>(std::make_shared<ServerTimeService>(ServerTimeService::Ctx{settings, answer, {}}));
  const int fifth = Today(kQuestDay);
  CHECK(Today() == fifth);
  CHECK(Tomorrow(kQuestDay) == Date::From(2026, 1, 6, 9));

  The<ServerTimeService>().Initialize().Detach();
  CHECK(Today() == fifth + 1);
  CHECK(Today(kBonusDay) == fifth);
  // turnsAt counts minutes after midnight. At 7:59:59 on the sixth this day is still the fifth,
  // while the plain day turned at midnight.
  CHECK(Today({.turnsAt = 8 * 60}) == fifth);
  CHECK(Tomorrow() == Date::From(2026, 1, 7));
  CHECK(Tomorrow(kBonusDay) == Date::From(2026, 1, 6, 9));
  // 61 frames are just over a second, enough to pass eight o'clock.
  run.Step(61);
  CHECK(Today({.turnsAt = 8 * 60}) == fifth + 1);
  CHECK(Today(kQuestDay) == fifth);

  const std::pair<int, bool> lastDays[] = {{0, true}, {-1, true}, {1, false}, {2, false}, {400, true}};
  // The current day is fifth + 1. An earlier day, or 0 for none, makes it new; today and the day
  // after don't. A day 400 ahead can't be right and counts as new, so a wrong date doesn't lock
  // the player out for a year.
  for (const auto& [last, isNew] : lastDays) CHECK(IsNewDay(last ? fifth + last : 0) == isNew);
}

TEST_CASE("an hour's deadline ends on time, and a wrong date can't stretch it to a year") {
  const Date now = Date::From(2026, 1, 5, 12);
  const struct {
    TimeSpan left;
    bool isOver;
  } cases[] = {
      {TimeSpan::FromHours(1), false},  {{}, true},
      {TimeSpan::FromDays(-400), true}, {TimeSpan::FromHours(2), false},  // the clock went back an hour
      {TimeSpan::FromHours(25), false}, {TimeSpan::FromHours(26), true},  // must have begun with a wrong date
  };
  // For a deadline of one hour, up to 25 hours left are still accepted and 26 are not, which
  // allows the clock to be off by a day. Exactly nothing left already counts as over.
  for (const auto& [left, isOver] : cases) CHECK(IsOver(now + left, now, TimeSpan::FromHours(1)) == isOver);
}

TEST_CASE("a date set ahead and back gives nothing: time goes on from the latest that was seen") {
  engine::VirtualClock clock;
  const Date start = clock.UtcNow();
  clock.SetDate(start + TimeSpan::FromHours(8));
  const Date latest = clock.UtcNow();
  clock.SetDate(start);
  CHECK(clock.UtcNow() == latest);
  clock.Skip(TimeSpan::FromMinutes(5));
  CHECK((clock.UtcNow() - latest).TotalMinutes() == doctest::Approx(5));  // time still passes
  // This date equals the latest one, but five minutes have passed since, so it lies behind what
  // was seen and changes nothing. An hour more is ahead again and is taken over.
  clock.SetDate(start + TimeSpan::FromHours(8));
  CHECK((clock.UtcNow() - latest).TotalMinutes() == doctest::Approx(5));
  clock.SetDate(start + TimeSpan::FromHours(9));
  CHECK((clock.UtcNow() - latest).TotalHours() == doctest::Approx(1));
}
