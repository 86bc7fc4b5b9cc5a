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

/// What the player is still owed at the end, by the `place` under which it is reported.
using Owed = engine::OrderedMap<std::string, Rewards>;
inline constexpr const char* kEndOfHearts = "lottery_event_end";

/// What a subfolder of this feature adds to the beginning and the end of an event. Both happen in one step with what
/// the event itself changes, so that a save holds all of it or nothing.
struct EventPart {
  /// Fills the record of a new event. Called again in each hotel, since an older release may have stored less: adds
  /// only what is missing.
  void (*begin)(LiveEventRecord& event, const EventKind& kind);
  /// Called when the event is over: adds what the player is still owed.
  void (*settle)(LiveEventRecord& event, Owed& owed);
};
void RegisterPart(EventPart part);
/// Adds `rewards` to those in `owed`.
void Owe(const Rewards& rewards, Rewards& owed);
/// Announces that a prize such as "goal 40" was earned or paid.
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
  /// The bar was full, and pays its tools now.
  engine::Event<> OnBarPaying;
  ReactiveProperty<bool> hasAlert;

  const LiveEventsData& Data() const { return _data; }
  const ModularEventsSaveData& Record() const { return _record; }
  /// The one way to change the record: saves it.
  void Edit(const std::function<void(ModularEventsSaveData&)>& change);
  /// Null between two events.
  std::shared_ptr<EventKind> Kind() const { return _data.Find(_record.type); }

  /// The event can be played now.
  bool IsInProcess() const;
  engine::TimeSpan TimeLeft() const;
  int VictoryPoints() const;
  int Tools() const;
  /// The player has taken part.
  bool HasBegunToPlay() const { return VictoryPoints() > 0 || _record.lotteryProgress > 0; }
  void AddVictoryPoints(int points);

  // --- Its life ---
  std::shared_ptr<EventKind> FindDue() const;
  /// A new event is due, or the player hasn't answered the invitation to the one that runs.
  bool MustInvite() const;
  void Begin(const EventKind& kind);
  /// Continues a running event: adds what its record lacks.
  void GoOn();
  /// Announces the event to the rest of the game, or that there is none.
  void SetInProcess(bool isInProcess);
  /// It still runs although its end has passed by server time; false while that time is uncertain.
  bool HasEnded() const;
  /// Pays all that it owes.
  void Settle();
  /// Clears the record once the result was shown.
  void Forget();

  // --- For developers ---
  /// Lets the first kind that is switched on and has dates run for ten hours. The event then begins without waiting for
  /// the player to stand still.
  void StartForTest();
  /// Ends the running event in a minute.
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
