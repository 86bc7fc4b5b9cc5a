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

/// What a player could write down of one day. It knows no feature: money tells where it comes from, prizes what they
/// are for, and whoever comes before the player who he is.
struct Day {
  struct Visitor {
    double minute = 0;       // of this day
    double undisturbed = 0;  // minutes to play since the last one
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
    std::vector<std::string> names;   // of what was earned
    std::vector<std::string> missed;  // offered today, and not earned
    static void Describe(engine::Fields<Prizes>& fields);
  };

  /// For so long he could buy nothing.
  struct Pause {
    double minute = 0, minutes = 0;
    static void Describe(engine::Fields<Pause>& fields);
  };

  std::string date;
  double minutes = 0;  // of play
  std::string hotel;
  int level = 0;  // of the hotel, as it is shown
  int purchases = 0;
  std::vector<Pause> pauses;          // between two of them, when longer than four minutes
  std::vector<NewsWatch::News> news;  // what he met for the first time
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
    std::string since;  // the first day on which it paid
    double aDay = 0;    // from then on
    static void Describe(engine::Fields<Source>& fields);
  };
  struct Debt {
    std::string source;
    int count = 0;
    static void Describe(engine::Fields<Debt>& fields);
  };

  /// A stretch of play in which he met nothing for the first time.
  struct Quiet {
    std::string since;  // the day on which it began
    double minute = 0, minutes = 0;
    static void Describe(engine::Fields<Quiet>& fields);
  };

  int days = 0;
  std::vector<Quiet> quiet;     // an hour and longer
  std::vector<Source> sources;  // of gems, tokens and whatever else isn't money of a hotel
  std::vector<Debt> owed;       // earned, and neither paid nor expired
  int errors = 0;

  static void Describe(engine::Fields<Summary>& fields);
};

class Diary {
 public:
  void Begin(std::string date);
  /// In each step of the game, from its start on.
  void Look();
  /// Before the game closes.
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
  double _lastPurchase = 0;  // second of the day
  std::vector<Interruption> _found;
  std::shared_ptr<game::GameEventSystem> _events;
  int _errorsBefore = 0;
};

}  // namespace sim
