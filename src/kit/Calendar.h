#pragma once

#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/data/Fields.h"

namespace kit {

/// When which event runs, where no server says so: every week from one hour of a day on, for some days. From
/// content/config/Calendar.json.
struct Calendar {
  /// Days of the year, both included; one may go over New Year.
  struct Season {
    int fromMonth = 1, fromDay = 1, toMonth = 12, toDay = 31;
    std::string event;
    engine::OrderedMap<std::string, std::string> values;  // of the remote configuration meanwhile
    static void Describe(engine::Fields<Season>& fields);
    bool Contains(engine::Date day) const;
    engine::Date EndAfter(engine::Date day) const;
  };
  int weekday = 4, hour = 8;  // universal time; 0 is Sunday
  int days = 4;
  std::vector<Season> seasons;
  std::vector<std::string> otherwise;  // by turns, a week each
  std::vector<Season> switches;        // without an event of their own

  static void Describe(engine::Fields<Calendar>& fields);

  struct Event {
    std::string name;
    engine::Date start, finish;
  };
  /// The one that runs or comes next; without a name when that week has none.
  Event Next(engine::Date universalTime) const;
  /// The same as remote values: "StartTimeEventNAME", "FinishTimeEventNAME"; and what is switched on today. "{end}" in
  /// such a value is the end of its season. "EnableEventNAME" has each event, due or not: one that has begun goes on
  /// when a new release brings another calendar.
  engine::OrderedMap<std::string, std::string> RemoteValues(engine::Date universalTime) const;
};

}  // namespace kit
