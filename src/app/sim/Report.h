#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/sim/Interruptions.h"
#include "app/sim/Visit.h"
#include "app/sim/WayBack.h"
#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace game {
class GameSession;
struct CurrencyChangeEvent;
}  // namespace game

namespace sim {

/// What a run has shown. Printed as JSON for scripts to read: names stay.
struct Report {
  struct Purchase {
    double minute = 0;
    std::string id;      // of an object, or what a station gives: "water_suply_1"
    int level = 0;       // of the object
    double balance = 0;  // left after it
    static void Describe(engine::Fields<Purchase>& fields);
  };

  /// What a source paid in all, in one currency.
  struct Income {
    std::string place, currency;
    int times = 0;
    double amount = 0;
    static void Describe(engine::Fields<Income>& fields);
  };

  /// The longest that a guest stood still for a reason.
  struct Wait {
    std::string reason;
    double seconds = 0;
    static void Describe(engine::Fields<Wait>& fields);
  };

  /// A special guest, or one with a wish.
  struct Extra {
    double minute = 0;
    std::string wish;     // "Vip", or the thing
    std::string outcome;  // "waits", "served" or "left"
    double paid = 0;      // and picked up
    static void Describe(engine::Fields<Extra>& fields);
  };

  /// How the program was after each simulated hour: neither may grow.
  struct Hour {
    double memoryMb = 0;
    double stepMsP99 = 0;  // of the steps of this hour
    static void Describe(engine::Fields<Hour>& fields);
  };

  std::string hotel;
  int hotelLevel = 0;
  std::int64_t steps = 0;  // with a hotel to play in
  double stepsPerSecond = 0;
  double speedup = 0;  // over the 60 steps a second of a game that is played
  double stepMsP50 = 0, stepMsP99 = 0, stepMsMax = 0;
  double peakMemoryMb = 0;
  std::vector<Hour> hours;
  double metresWalked = 0;
  int guestsServed = 0;
  double firstGuestSecond = 0, firstPurchaseSecond = 0;  // since the start of the game
  double longestPause = 0;                               // seconds between two purchases
  std::vector<std::string> stuckGuests;
  double moneyCollected = 0;
  double moneySpent = 0;
  double balance = 0;
  std::vector<Purchase> purchases;
  std::vector<Extra> extras;
  std::vector<Interruption> interruptions;
  std::vector<Visit> visits;  // of hotels, in order
  std::vector<Income> income;
  engine::OrderedMap<std::string, int> told;  // how often the publisher heard of what
  std::vector<Wait> longestWaits;
  int errors = 0;
  std::vector<std::string> faults;            // places without a way back, and what the monkey found
  std::vector<std::string> unwantedPayments;  // what the person bought by mistake
  std::string saveChecksum;                   // of the preferences
  std::string worldChecksum;                  // of where everything stands

  static void Describe(engine::Fields<Report>& fields);

  /// Counts what happens in this hotel. To be called in each step.
  void Follow(game::GameSession& session);
  /// Completes the record of the open hotel.
  void EndVisit();
  /// At the end of a simulated hour, with the seconds of its steps.
  void NoteHour(std::vector<float> stepSeconds);
  /// Fills the figures about speed from the seconds that each step took.
  void SetSpeed(std::vector<float> stepSeconds);

 private:
  void Count(const game::IEvent& evt);
  void NotePurchase(std::string id, int level, double left);
  void CountExtras(const game::IEvent& evt);
  Extra* LastExtra(bool isVip);
  void BeginVisit();
  void CountIncome(const game::CurrencyChangeEvent& change);
  InterruptionWatch _interruptions;
  double _lastPurchase = 0;  // second
  VisitWatch _watch;         // of the last visit
  WayBackWatch _wayBack;
  engine::Ref<game::GameSession> _session;
  std::shared_ptr<game::GameEventSystem> _events;  // of the hotel that it follows
};

/// The same for scenes that look the same.
std::uint64_t WorldChecksum();

}  // namespace sim
