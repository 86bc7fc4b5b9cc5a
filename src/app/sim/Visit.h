#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "hotel/guests/StuckGuests.h"

namespace game {
class GameSession;
}

namespace sim {

/// What happened between the opening of a hotel and the way to the next one.
struct Visit {
  /// How long guests stood for a reason, each with all his waits for it.
  struct Wait {
    std::string reason;
    int guests = 0;
    double average = 0, longest = 0;  // seconds
    static void Describe(engine::Fields<Wait>& fields);
  };

  /// A room that lacked water or electricity for more than two minutes.
  struct Shortage {
    std::string room;
    double minute = 0;  // when it began
    double minutes = 0;
    static void Describe(engine::Fields<Shortage>& fields);
  };

  double minute = 0;  // when it opened
  std::string hotel;
  int level = 0, purchases = 0, guestsServed = 0;
  int errors = 0;
  std::vector<std::string> stuckGuests;
  std::vector<Wait> waits;
  std::vector<Shortage> shortages;

  static void Describe(engine::Fields<Visit>& fields);
};

/// Looks at the open hotel for the record of a visit.
class VisitWatch {
 public:
  VisitWatch();

  /// In each step.
  void Look(game::GameSession& hotel);
  const game::StuckGuests& Guests() const { return _guests; }
  /// Fills in what was seen so far.
  void Tell(Visit& visit) const;

 private:
  void EndShortage(const std::string& room, double since);

  game::StuckGuests _guests;
  std::map<std::string, double> _lacking;  // since when, by room
  std::vector<Visit::Shortage> _shortages;
  double _nextLook = 0;
  int _errorsBefore;
};

/// As the report writes it: with one decimal place.
double ToMinute(double second);

}  // namespace sim
