#pragma once

#include "core/ReactiveProperty.h"
#include "core/ServiceLocator.h"
#include "economy/PrizeEvent.h"
#include "engine/task/Task.h"
#include "features/live_events/LiveEventRecord.h"

namespace game {
class GameSession;
}
namespace game::live_events {

/// What the player is still to get at the end, by the places that the reports name.
using Owed = engine::OrderedMap<std::string, Rewards>;
inline constexpr const char* kEndOfHearts = "lottery_event_end";

/// What a drawer of this folder adds to the life of an event. Both happen in one step with what the event itself
/// changes, so that a save holds all of it or nothing.
struct EventPart {
  /// The event begins. Asked again in each hotel, and for one that has begun in a release that kept less of it: adds
  /// only what is missing.
  void (*begin)(LiveEventRecord& event, const EventKind& kind);
  /// It is over: adds what the player is still owed.
  void (*settle)(LiveEventRecord& event, Owed& owed);
};
void RegisterPart(EventPart part);
/// Adds up what several parts owe.
void Owe(const Rewards& rewards, Rewards& owed);
/// The player has got this far, or was paid for it: "goal 40".
void TellPrize(const std::string& name, PrizeStep step);

/// The live event that runs, or the last one until its result was shown.
class LiveEvents : public engine::Mortal {
 public:
  LiveEvents();

  /// Something in the record has changed.
  engine::Event<> OnChanged;
  /// The player caught something in this place.
  engine::Event<engine::vec3> OnCaught;
  /// Points for the bar have come from a place of the world.
  engine::Event<int, engine::vec3> OnBarGained;
  /// A full bar pays now.
  engine::Event<> OnBarPaying;
  ReactiveProperty<bool> hasAlert;

  const LiveEventsData& Data() const { return _data; }
  const ModularEventsSaveData& Record() const { return _record; }
  /// The one way to change the record: saves it.
  void Edit(const std::function<void(ModularEventsSaveData&)>& change);
  /// None between two events.
  std::shared_ptr<EventKind> Kind() const { return _data.Find(_record.type); }

  /// It can be played now.
  bool IsInProcess() const;
  engine::TimeSpan TimeLeft() const;
  int VictoryPoints() const;
  int Tools() const;
  /// The player has taken part.
  bool HasBegunToPlay() const { return VictoryPoints() > 0 || _record.lotteryProgress > 0; }
  void AddVictoryPoints(int points);

  // --- Its life ---
  std::shared_ptr<EventKind> FindDue() const;
  /// One is due, or has begun and the player doesn't know what it is about.
  bool MustInvite() const;
  void Begin(const EventKind& kind);
  /// One that runs, with all that belongs to it.
  void GoOn();
  /// Lets everybody see it, or hides it.
  void SetInProcess(bool isInProcess);
  /// Its end has passed, by a clock that nobody can set.
  bool HasEnded() const;
  /// Pays all that it owes.
  void Settle();
  /// The result was shown.
  void Forget();

  // --- For developers ---
  /// The first kind that is switched on and has dates runs for ten hours, and doesn't wait for its moment.
  void StartForTest();
  /// What runs is over in a minute.
  void EndForTest();
  bool IsWaitedFor() const { return _isWaitedFor; }

 private:
  void EmptyWallet(const EventKind& kind) const;
  std::shared_ptr<EventKind> FirstPlanned() const;

  LiveEventsData _data;
  ModularEventsSaveData _record;
  bool _isWaitedFor = false;
};

inline LiveEvents& Events() { return The<LiveEvents>(); }

/// Lets one event follow another as long as the hotel is open.
engine::Task<> RunEvents(GameSession& hotel);

}  // namespace game::live_events
