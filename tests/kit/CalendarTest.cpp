/*
 * Asks calendars with fixed seasons about chosen dates and compares the event or the remote values
 * they give. The dates are written out, so the results don't depend on the day of the run.
 */
#include <doctest/doctest.h>

#include "kit/Calendar.h"

using engine::Date;

TEST_CASE("each week has its event, and a season decides which") {
  kit::Calendar calendar;
  // A season is first month and day, then last month and day. Christmas runs from 10 December to 7
  // January and so crosses the year.
  calendar.seasons = {{12, 10, 1, 7, "Christmas", {}}, {10, 15, 11, 5, "Bat", {}}};
  calendar.otherwise = {"Bug", "Valentine"};
  struct Case {
    Date now;
    const char* name;
    Date start;
  };
  // Events start on Thursdays at 08:00 and last four days. The start belongs to the event and the
  // finish doesn't: on 28 December at 08:00 the answer is already the 31st.
  const Case cases[] = {
      {Date::From(2026, 12, 25, 12), "Christmas", Date::From(2026, 12, 24, 8)},  // it runs
      {Date::From(2026, 12, 28, 8), "Christmas", Date::From(2026, 12, 31, 8)},   // it has just ended
      {Date::From(2026, 1, 1, 7, 59), "Christmas", Date::From(2026, 1, 1, 8)},
      {Date::From(2026, 11, 9, 9), "", Date::From(2026, 11, 12, 8)},
      {Date::From(2026, 10, 15, 8), "Bat", Date::From(2026, 10, 15, 8)},
  };
  for (const Case& each : cases) {
    CAPTURE(each.now.ToText());
    const auto event = calendar.Next(each.now);
    CHECK(event.start == each.start);
    CHECK(event.finish == each.start + engine::TimeSpan::FromDays(4));
    // An empty name stands for a date outside both seasons, where either event of otherwise will
    // do.
    if (*each.name) CHECK(event.name == each.name);
  }
  // Two Thursdays in a row without a season have to take different events from otherwise.
  const auto first = calendar.Next(Date::From(2026, 3, 5, 9)).name,
             second = calendar.Next(Date::From(2026, 3, 12, 9)).name;
  CHECK(first != second);
  // Every event is enabled, but only the current one gets its times.
  CHECK(calendar.RemoteValues(Date::From(2026, 12, 25, 12)) ==
        engine::OrderedMap<std::string, std::string>{{"EnableEventChristmas", "1"},
                                                     {"EnableEventBat", "1"},
                                                     {"EnableEventBug", "1"},
                                                     {"EnableEventValentine", "1"},
                                                     {"StartTimeEventChristmas", "24.12.2026 08:00"},
                                                     {"FinishTimeEventChristmas", "28.12.2026 08:00"}});
}

TEST_CASE("a season switches values on, and knows its end over New Year") {
  kit::Calendar calendar;
  calendar.switches = {{12, 10, 1, 7, "", {{"Packs", "until {end}"}}}, {10, 15, 11, 5, "", {{"House", "1"}}}};
  using Values = engine::OrderedMap<std::string, std::string>;
  // The end lies in the year after a December date but in the same year as a January one, so both
  // dates must give 2027.
  CHECK(calendar.RemoteValues(Date::From(2026, 12, 25, 12)) == Values{{"Packs", "until 07.01.2027 23:59"}});
  CHECK(calendar.RemoteValues(Date::From(2027, 1, 7, 20)) == Values{{"Packs", "until 07.01.2027 23:59"}});
  CHECK(calendar.RemoteValues(Date::From(2026, 11, 5)) == Values{{"House", "1"}});
  CHECK(calendar.RemoteValues(Date::From(2026, 3, 1)).IsEmpty());
}
