#pragma once

#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/data/Fields.h"

namespace kit {

/// The schedule of live events that applies when no server sends one: an event each week, from a certain day and hour
/// on, for some days. Read from content/config/Calendar.json.
struct Calendar {
  /// From one day of the year to another, both included; it may span New Year.
  struct Season {
    int fromMonth = 1, fromDay = 1, toMonth = 12, toDay = 31;
    std::string event;
    engine::OrderedMap<std::string, std::string> values;  // remote values during a season of `switches`
    static void Describe(engine::Fields<Season>& fields);
    bool Contains(engine::Date day) const;
    engine::Date EndAfter(engine::Date day) const;
  };
  int weekday = 4, hour = 8;  // start of each week's event in universal time; day 0 is Sunday
  int days = 4;
  std::vector<Season> seasons;
  std::vector<std::string> otherwise;  // events for the weeks outside the seasons, in turn
  std::vector<Season> switches;        // seasons that only set remote values and have no event

  static void Describe(engine::Fields<Calendar>& fields);

  struct Event {
    std::string name;
    engine::Date start, finish;
  };
  /// The event that runs now or comes next; without a name when that week has none.
  Event Next(engine::Date universalTime) const;
  /// The remote values that announce this event, "StartTimeEventNAME" and "FinishTimeEventNAME", plus those of the
  /// current `switches`, where "{end}" stands for the end of the season. "EnableEventNAME" is set for every event, due
  /// or not, so that a running event goes on when a new release brings another calendar.
  engine::OrderedMap<std::string, std::string> RemoteValues(engine::Date universalTime) const;
};

}  // namespace kit
