#pragma once

#include <vector>

#include "core/GameStateService.h"
#include "engine/base/OrderedMap.h"
#include "engine/task/Task.h"
#include "engine/tween/Tween.h"
#include "hotel/GameEventType.h"
#include "ui/PopupType.h"

namespace game {
class GameSession;
class HotelsController;
class PopupManager;
class TimeService;

/// The right to interrupt the player. It ends when the last copy is gone, for whatever reason.
using Turn = std::shared_ptr<const void>;

/// Lets presentations take turns: tutorials, offers, camera shows. One runs at a time, the most important first. It
/// begins only in normal play, and only while no popup is open or waiting. Closing a hotel drops all requests.
///
///   const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::DailyBonus, hotel);
class GameEventsService : public engine::Mortal {
 public:
  GameEventsService(HotelsController& hotelsController, game::PopupManager& popupManager,
                    std::shared_ptr<TimeService> time, std::shared_ptr<GameStateService> gameState);

  engine::Event<GameEventType, bool> OnGameEventStateChanged;  // its type; true: it begins, false: it ends

  /// Resumes when the turn of `target` has come. Never resumes when the hotel closes first, or when `target` already
  /// waits for a turn of this type (which is logged).
  engine::Completion<Turn> TryShowEvent(GameEventType type, const engine::Mortal& target);
  /// Whether this request waits in the queue; the running event doesn't count.
  bool IsEventSheduled(GameEventType type, const engine::Mortal& target) const;

  /// Whether any presentation is waiting for its turn.
  bool HasRequests() const { return !_eventsQueue.IsEmpty(); }
  bool IsBusy() const { return _activeEvent != GameEventType::None; }
  bool LaunchIsBlocked() const;
  GameEventType CurrentEventType() const { return _activeEvent; }

 private:
  struct GameEventInfo {
    std::uint64_t target = 0;  // the target's id, since the target may be destroyed by now
    engine::Completion<Turn> turn;
  };

  void Update(float seconds);
  void Launch(GameEventType type);
  void EndTurn(int number);
  void EndActiveEvent();

  void HotelsController_OnInitialized();
  void HotelsController_OnHotelLoaded(GameSession& session);
  void HotelsController_OnHotelClosed(GameSession& session);

  engine::Ref<HotelsController> _hotelsController;
  engine::Ref<game::PopupManager> _popupManager;
  std::shared_ptr<TimeService> _time;
  std::shared_ptr<GameStateService> _gameState;

  engine::OrderedMap<GameEventType, std::vector<GameEventInfo>> _eventsQueue;
  GameEventType _activeEvent = GameEventType::None;
  int _turnNumber = 0;                           // number of the turn that runs, or ran last
  engine::Tween _settling;                       // the short wait after a hotel has loaded
  bool _canLaunchEvents = false;                 // a hotel is open and has settled
  bool _wasHotelsControllerInitialized = false;  // a short while has passed since start-up ended
  int _freeFrames = 0;                           // frames in a row in which a turn could have begun
};

}  // namespace game
