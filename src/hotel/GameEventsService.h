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

/// The right to come before the player. It ends with its last holder, whatever ends that.
using Turn = std::shared_ptr<const void>;

/// Lets presentations take turns: tutorials, offers, camera shows. One runs at a time, the most important first, only
/// in normal play and only while no popup is open or waiting. Closing a hotel drops all requests.
///
///   const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::DailyBonus, hotel);
class GameEventsService : public engine::Mortal {
 public:
  GameEventsService(HotelsController& hotelsController, game::PopupManager& popupManager,
                    std::shared_ptr<TimeService> time, std::shared_ptr<GameStateService> gameState);

  engine::Event<GameEventType, bool> OnGameEventStateChanged;  // type, whether it runs

  /// The task goes on when it is its turn; never when the hotel closes before, or when the same target waits for this
  /// type already (which is logged).
  engine::Completion<Turn> TryShowEvent(GameEventType type, const engine::Mortal& target);
  /// A queued one; the running one doesn't count.
  bool IsEventSheduled(GameEventType type, const engine::Mortal& target) const;

  /// Somebody waits for a turn.
  bool HasRequests() const { return !_eventsQueue.IsEmpty(); }
  bool IsBusy() const { return _activeEvent != GameEventType::None; }
  bool LaunchIsBlocked() const;
  GameEventType CurrentEventType() const { return _activeEvent; }

 private:
  struct GameEventInfo {
    std::uint64_t target = 0;  // its id: it may be gone by now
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
  int _turnNumber = 0;                           // of the running one
  engine::Tween _settling;                       // of the hotel that was just loaded
  bool _canLaunchEvents = false;                 // a hotel is open and has settled
  bool _wasHotelsControllerInitialized = false;  // and so has the start of the game
  int _freeFrames = 0;                           // for so long somebody could have begun
};

}  // namespace game
