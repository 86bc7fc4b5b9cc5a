/*
 * Requests are kept in lists by type and leave in the order of `kPriorityOrder`, within a type
 * first come, first served. `LaunchNextEvent` does the picking; it is reached from the settling
 * delays after start-up and hotel loading, or through `Arm` and the countdown in `Update`. When
 * popups or the game state stand in the way, it subscribes to their changes and gives up; the
 * handler later unsubscribes and arms a new attempt. A tracked presentation occupies
 * `_activeEvent` until `EndActiveEvent`, while an untracked one doesn't make the service busy.
 */
#include "core/GameEventsService.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "startup/HotelsController.h"
#include "startup/TimeService.h"
#include "ui/PopupManager.h"

namespace core {

namespace {

using enum GameEventType;

// `Arm` sets the countdown to 2: the first update lowers it to 1 and returns, the second reaches 0
// and launches.
constexpr int kUpdatesToSkip = 2;
constexpr float kSettlingTime = 0.5f;  // real seconds

// Earlier entries win. A type that isn't listed stays queued without being launched, as the search
// goes through this list only.
constexpr GameEventType kPriorityOrder[] = {
    CurrencySeparationShow, TicketsRemovalShow,      StarsPopupShow,    UnlockZoneShow,     MarathonPopup,
    SpecialHotelPopupQuit,  SpecialOfferShow,        DailyBonus,        PlayerUpgradePopup, OfferPopup,
    SpecialHotelPopupShow,  GameEventType::Tutorial, DayResultsShow,    PiggyBank,          CloudReward,
    ModularEventStart,      EndlessOfferPopup,       ModularOfferPopup, MultiOfferPopup,
};

}  // namespace

GameEventsService::GameEventsService(startup::HotelsController& hotelsController, ui::PopupManager& popupManager,
                                     std::shared_ptr<startup::TimeService> time,
                                     std::shared_ptr<startup::GameStateService> gameState)
    : _hotelsController(hotelsController),
      _popupManager(popupManager),
      _time(std::move(time)),
      _gameState(std::move(gameState)) {
  _time->SubscribeOnUpdate({this, &GameEventsService::Update});
  hotelsController.OnHotelLoaded.Add(this, &GameEventsService::HotelsController_OnHotelLoaded);
  hotelsController.OnHotelClosed.Add(this, &GameEventsService::HotelsController_OnHotelClosed);
  hotelsController.OnInitialized.Add(this, &GameEventsService::HotelsController_OnInitialized);
}

void GameEventsService::TryShowEvent(GameEventType type, const engine::Mortal& target, engine::Handler<> eventAction,
                                     std::shared_ptr<GameEventTrackerData> data) {
  if (IsEventSheduled(type, target)) {
    engine::LogError("Event for target is already scheduled: {}", ShortTypeName(typeid(target)));
    return;
  }
  // Only the id of the target is stored, so a request doesn't keep its target alive.
  _eventsQueue[type].push_back({target.Id(), std::move(eventAction), std::move(data)});
  // Before the hotel has settled the request just waits; the settling handlers make the first
  // attempt. While busy, `EndActiveEvent` arms the next one.
  if (_canLaunchEvents && _wasHotelsControllerInitialized && !IsBusy()) Arm();
}

bool GameEventsService::IsEventSheduled(GameEventType type, const engine::Mortal& target) const {
  const auto* requests = _eventsQueue.Find(type);
  return requests && std::ranges::find(*requests, target.Id(), &GameEventInfo::target) != requests->end();
}

void GameEventsService::StopEventTypeByTarget(GameEventType type, const engine::Mortal& target) {
  auto* requests = _eventsQueue.Find(type);
  if (!requests) return;
  std::erase_if(*requests, [&](const GameEventInfo& request) { return request.target == target.Id(); });
  // An emptied list must go, because `LaunchNextEvent` and `StopAllTypeEvents` take an entry in
  // the map as a sign of waiting requests.
  if (requests->empty()) _eventsQueue.Remove(type);
}

void GameEventsService::StopAllTypeEvents(GameEventType type) {
  // With requests both queued and running, the first call drops the queued ones and only a second
  // call ends the running one.
  if (_eventsQueue.Remove(type)) return;
  if (IsBusy() && CurrentEventType() == type) EndActiveEvent(true);
}

GameEventType GameEventsService::CurrentEventType() const {
  return _activeEvent ? _activeEvent->GameEventType() : None;
}

bool GameEventsService::BlockedByPopups() const {
  const ui::PopupManager& popups = *_popupManager;
  return !popups.ActivePopups().empty() || !popups.PopupsInProgress().empty() || popups.PopupsCountInQueue() > 0 ||
         popups.PopupsCountInStack() > 0;
}

bool GameEventsService::BlockedByGameState() const {
  return _gameState->CurrentState() != startup::GameStateType::Ingame;
}

void GameEventsService::Arm() { _updatesToWait = kUpdatesToSkip; }

void GameEventsService::Update(float) {
  // Arming again during a countdown starts it afresh, so several calls in one frame still lead to
  // a single attempt.
  if (_updatesToWait < 0 || --_updatesToWait > 0) return;
  _updatesToWait = -1;
  LaunchNextEvent();
}

void GameEventsService::LaunchNextEvent() {
  if (_eventsQueue.IsEmpty() || IsBusy()) return;
  if (BlockedByPopups()) {
    // The flag keeps the handler from being added twice when further attempts run into the same
    // popups.
    if (std::exchange(_waitsForPopups, true)) return;
    return _popupManager->OnPopupStateChanged.Add(this, &GameEventsService::PopupManager_OnPopupStateChanged);
  }
  if (BlockedByGameState()) {
    if (std::exchange(_waitsForGameState, true)) return;
    return _gameState->OnGameStateChanged.Add(this, &GameEventsService::GameState_OnGameStateChanged);
  }
  const auto next = std::ranges::find_if(kPriorityOrder, [this](GameEventType type) {
    const auto* requests = _eventsQueue.Find(type);
    return requests && !requests->empty();
  });
  if (next == std::end(kPriorityOrder)) return;
  if (auto tracker = GameEventsTrackersFactory::GetGameEventTracker(*next)) {
    LaunchTracked(*next, std::move(tracker));
  } else {
    LaunchUntracked(*next);
  }
}

void GameEventsService::LaunchTracked(GameEventType type, std::shared_ptr<IGameEventTracker> tracker) {
  auto& requests = *_eventsQueue.Find(type);
  // Copied and taken out of the queue before the action runs, since the action may itself add or
  // stop requests and so change this list.
  const GameEventInfo request = requests.front();
  requests.erase(requests.begin());
  if (requests.empty()) _eventsQueue.Remove(type);

  tracker->Initialize(request.data, type);
  tracker->OnEventEnded.Add(this, &GameEventsService::ActiveEvent_OnEventEnded);
  // Set before the action runs, so that an end reported during the action is recognised by
  // `ActiveEvent_OnEventEnded`.
  _activeEvent = std::move(tracker);
  try {
    request.eventAction();
  } catch (...) {
    EndActiveEvent(true);  // what never began would never end
    throw;
  }
  OnGameEventStateChanged.Raise(type, true);
}

void GameEventsService::LaunchUntracked(GameEventType type) {
  // A copy, because the action may remove its own request while it runs. The request stays queued
  // here; whoever made it has to take it away.
  const engine::Handler<> action = _eventsQueue.Find(type)->front().eventAction;
  action();
  const bool isHeard = !OnGameEventStateChanged.IsEmpty();
  if (isHeard) OnGameEventStateChanged.Raise(type, true);
  Arm();
  if (isHeard) OnGameEventStateChanged.Raise(type, false);
}

void GameEventsService::EndActiveEvent(bool launchesNext) {
  // Needs a running presentation. The service is already free when handlers hear of the end, and
  // the local pointer keeps the tracker alive until they have.
  const auto ended = std::exchange(_activeEvent, nullptr);
  ended->Deinitialize();
  if (launchesNext) Arm();
  OnGameEventStateChanged.Raise(ended->GameEventType(), false);
}

void GameEventsService::ActiveEvent_OnEventEnded(IGameEventTracker& tracker) {
  if (&tracker != _activeEvent.get()) {
    engine::LogError("Event from unknown event tracker: {}", engine::ToName(tracker.GameEventType()));
    return;
  }
  EndActiveEvent(true);
}

void GameEventsService::HotelsController_OnInitialized() {
  const auto settle = [this] {
    // Start-up and hotel loading settle independently; whichever finishes second makes the first
    // attempt.
    _wasHotelsControllerInitialized = true;
    if (_canLaunchEvents) LaunchNextEvent();
  };
  engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle)).IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelLoaded(startup::GameSession&) {
  const auto settle = [this] {
    _canLaunchEvents = true;
    if (_wasHotelsControllerInitialized) LaunchNextEvent();
  };
  _settling = engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle));
  _settling.IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelClosed(startup::GameSession&) {
  // Otherwise a hotel closed within half a second of loading would still allow launches
  // afterwards.
  _settling.Kill();
  _canLaunchEvents = false;
  if (IsBusy()) EndActiveEvent(false);
  // Cleared last, so requests added by handlers that hear of the end above are dropped too.
  _eventsQueue.Clear();
}

void GameEventsService::PopupManager_OnPopupStateChanged(ui::PopupType, bool) {
  // Keeps listening through each change until no popup is open, in progress, queued or stacked.
  if (BlockedByPopups()) return;
  _popupManager->OnPopupStateChanged.Remove(this, &GameEventsService::PopupManager_OnPopupStateChanged);
  _waitsForPopups = false;
  Arm();
}

void GameEventsService::GameState_OnGameStateChanged(startup::GameStateType, startup::GameStateType) {
  // Unsubscribes on any change, even to another blocking state; the armed attempt checks again and
  // subscribes anew if needed.
  _gameState->OnGameStateChanged.Remove(this, &GameEventsService::GameState_OnGameStateChanged);
  _waitsForGameState = false;
  Arm();
}

}  // namespace core
