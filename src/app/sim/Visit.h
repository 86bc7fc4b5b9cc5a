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
  /// How long guests stood still for a reason; all waits of the same guest are added up.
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

/// Watches the open hotel to fill in the record of a visit.
class VisitWatch {
 public:
  VisitWatch();

  /// To be called in each step.
  void Look(game::GameSession& hotel);
  const game::StuckGuests& Guests() const { return _guests; }
  /// Fills in what was seen so far.
  void Tell(Visit& visit) const;

 private:
  void EndShortage(const std::string& room, double since);

  game::StuckGuests _guests;
  std::map<std::string, double> _lacking;  // rooms without water or electricity, and since when
  std::vector<Visit::Shortage> _shortages;
  double _nextLook = 0;
  int _errorsBefore;
};

/// Seconds as minutes, with one decimal place, as reports show them.
double ToMinute(double second);

}  // namespace sim
