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

/// The results of a run. Printed as JSON for scripts to read, so its names must not change.
struct Report {
  struct Purchase {
    double minute = 0;
    std::string id;      // of an object; for a station, its supply and new level: "water_suply_1"
    int level = 0;       // of the object
    double balance = 0;  // money left after the purchase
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
    std::string wish;     // "Vip", or what the guest wished for
    std::string outcome;  // "waits", "served" or "left"
    double paid = 0;      // money from this guest that the player picked up
    static void Describe(engine::Fields<Extra>& fields);
  };

  /// Memory use and speed of the program in each simulated hour: neither figure may grow.
  struct Hour {
    double memoryMb = 0;
    double stepMsP99 = 0;  // of the steps of this hour
    static void Describe(engine::Fields<Hour>& fields);
  };

  std::string hotel;
  int hotelLevel = 0;
  std::int64_t steps = 0;  // only those in which a hotel could be played
  double stepsPerSecond = 0;
  double speedup = 0;  // compared with the 60 steps a second of a normal game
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
  engine::OrderedMap<std::string, int> told;  // how often each report was sent to the publisher
  std::vector<Wait> longestWaits;
  int errors = 0;
  std::vector<std::string> faults;            // places without a way back, and what `Monkey` found
  std::vector<std::string> unwantedPayments;  // what the simulated `Person` bought by mistake
  std::string saveChecksum;                   // of the preferences
  std::string worldChecksum;                  // of the positions of all nodes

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
  double _lastPurchase = 0;  // in seconds since the start of the game
  VisitWatch _watch;         // of the present visit
  WayBackWatch _wayBack;
  engine::Ref<game::GameSession> _session;
  std::shared_ptr<game::GameEventSystem> _events;  // of the hotel that it follows
};

/// Equal for two runs in which everything stands in the same place.
std::uint64_t WorldChecksum();

}  // namespace sim
