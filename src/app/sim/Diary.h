#pragma once

#include <memory>
#include <string>
#include <vector>

#include "app/sim/Interruptions.h"
#include "app/sim/News.h"
#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace game {
struct PrizeEvent;
}
namespace sim {

/// One simulated day as the player saw it: interruptions, payments, prizes and pauses. New features appear here without
/// extra code, since each event names its source.
struct Day {
  /// An interruption of the player.
  struct Visitor {
    double minute = 0;       // of this day
    double undisturbed = 0;  // minutes of play since the last interruption
    std::string what, during;
    static void Describe(engine::Fields<Visitor>& fields);
  };
  struct Income {
    std::string place, currency;
    int times = 0;
    double amount = 0;
    static void Describe(engine::Fields<Income>& fields);
  };
  struct Prizes {
    std::string source;
    int earned = 0, paid = 0, expired = 0;
    std::vector<std::string> names;   // of the prizes earned
    std::vector<std::string> missed;  // offered today, and not earned
    static void Describe(engine::Fields<Prizes>& fields);
  };

  /// A stretch in which the player bought nothing.
  struct Pause {
    double minute = 0, minutes = 0;
    static void Describe(engine::Fields<Pause>& fields);
  };

  std::string date;
  double minutes = 0;  // of play
  std::string hotel;
  int level = 0;  // of the hotel, as it is shown
  int purchases = 0;
  std::vector<Pause> pauses;          // before a purchase, when longer than four minutes
  std::vector<NewsWatch::News> news;  // what the player met for the first time
  std::vector<Visitor> came;
  std::vector<Income> paid;
  std::vector<Prizes> prizes;
  int errors = 0;

  static void Describe(engine::Fields<Day>& fields);
};

/// All days together.
struct Summary {
  struct Source {
    std::string place, currency;
    std::string since;  // date of the first payment from this source
    double aDay = 0;    // average for each day since then
    static void Describe(engine::Fields<Source>& fields);
  };
  struct Debt {
    std::string source;
    int count = 0;
    static void Describe(engine::Fields<Debt>& fields);
  };

  /// A stretch of play in which the player met nothing for the first time.
  struct Quiet {
    std::string since;  // date on which the stretch began; empty if nothing new came before it
    double minute = 0, minutes = 0;
    static void Describe(engine::Fields<Quiet>& fields);
  };

  int days = 0;
  std::vector<Quiet> quiet;     // stretches of an hour and longer
  std::vector<Source> sources;  // of gems, tokens and whatever else isn't money of a hotel
  std::vector<Debt> owed;       // earned, and neither paid nor expired
  int errors = 0;

  static void Describe(engine::Fields<Summary>& fields);
};

class Diary {
 public:
  void Begin(std::string date);
  /// Call it in each step of the game, from the first one on.
  void Look();
  /// Ends the day; call it before the game closes.
  const Day& End();
  Summary Sum() const;

 private:
  std::vector<Summary::Quiet> FindQuiet() const;
  void Count(const game::IEvent& evt);
  void CountPurchase();
  static void Count(const game::PrizeEvent& prize, Day::Prizes& prizes);

  std::vector<Day> _days;
  InterruptionWatch _watch;
  NewsWatch _news;
  double _lastPurchase = 0;  // in seconds since the start of this day's play
  std::vector<Interruption> _found;
  std::shared_ptr<game::GameEventSystem> _events;
  int _errorsBefore = 0;
};

}  // namespace sim
