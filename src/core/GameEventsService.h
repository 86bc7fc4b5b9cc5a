#pragma once

#include <vector>

#include "core/GameEventTracker.h"
#include "engine/base/OrderedMap.h"
#include "engine/tween/Tween.h"
#include "startup/GameStateService.h"

namespace startup {
class GameSession;
class HotelsController;
class TimeService;
}  // namespace startup

namespace core {

/// Lets presentations take turns: tutorials, offers, camera shows. One runs at a time, the most important first, only
/// in normal play and only while no popup is open or waiting. Closing a hotel drops all requests.
///
/// A type with a tracker ends when that says so. For any other, the requester takes its own request away
/// (`StopEventTypeByTarget`) when it hears `OnGameEventStateChanged(type, true)`; else it would run again.
class GameEventsService : public engine::Mortal {
 public:
  GameEventsService(startup::HotelsController& hotelsController, ui::PopupManager& popupManager,
                    std::shared_ptr<startup::TimeService> time, std::shared_ptr<startup::GameStateService> gameState);

  engine::Event<GameEventType, bool> OnGameEventStateChanged;  // type, whether it runs

  /// Queues a request; a second one of the same type for the same target is refused, with a log line.
  void TryShowEvent(GameEventType type, const engine::Mortal& target, engine::Handler<> eventAction,
                    std::shared_ptr<GameEventTrackerData> data = {});
  /// A queued one; the running one doesn't count.
  bool IsEventSheduled(GameEventType type, const engine::Mortal& target) const;
  void StopEventTypeByTarget(GameEventType type, const engine::Mortal& target);
  /// Drops the queued requests of the type; when there are none, ends the running presentation.
  void StopAllTypeEvents(GameEventType type);

  bool IsBusy() const { return _activeEvent != nullptr; }
  bool LaunchIsBlocked() const { return BlockedByPopups() || BlockedByGameState(); }
  GameEventType CurrentEventType() const;

 private:
  struct GameEventInfo {
    std::uint64_t target = 0;  // its id: it may be gone by now
    engine::Handler<> eventAction;
    std::shared_ptr<GameEventTrackerData> data;
  };

  void Update(float seconds);
  void Arm();
  void LaunchNextEvent();
  void LaunchTracked(GameEventType type, std::shared_ptr<IGameEventTracker> tracker);
  void LaunchUntracked(GameEventType type);
  bool BlockedByPopups() const;
  bool BlockedByGameState() const;
  void EndActiveEvent(bool launchesNext);

  void HotelsController_OnInitialized();
  void HotelsController_OnHotelLoaded(startup::GameSession& session);
  void HotelsController_OnHotelClosed(startup::GameSession& session);
  void PopupManager_OnPopupStateChanged(ui::PopupType type, bool isShown);
  void GameState_OnGameStateChanged(startup::GameStateType previous, startup::GameStateType next);
  void ActiveEvent_OnEventEnded(IGameEventTracker& tracker);

  engine::Ref<startup::HotelsController> _hotelsController;
  engine::Ref<ui::PopupManager> _popupManager;
  std::shared_ptr<startup::TimeService> _time;
  std::shared_ptr<startup::GameStateService> _gameState;

  engine::OrderedMap<GameEventType, std::vector<GameEventInfo>> _eventsQueue;
  std::shared_ptr<IGameEventTracker> _activeEvent;
  engine::Tween _settling;                       // of the hotel that was just loaded
  bool _canLaunchEvents = false;                 // a hotel is open and has settled
  bool _wasHotelsControllerInitialized = false;  // and so has the start of the game
  int _updatesToWait = -1;                       // frames until the next attempt; -1: none is due
  bool _waitsForPopups = false;
  bool _waitsForGameState = false;
};

}  // namespace core
