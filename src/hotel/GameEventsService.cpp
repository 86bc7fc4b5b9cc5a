/*
 * Queues requests to interrupt the player and grants them one at a time. `TryShowEvent` files a
 * request under its type and hands back a completion; `Update` counts the frames in which nothing
 * stands in the way, then picks the first waiting type in the order of priority, and `Launch`
 * completes the request with a `Turn`. When the last copy of that turn goes, its deleter ends the
 * event and the queue can move on. Closing a hotel ends the running event and clears the queue.
 */
#include "hotel/GameEventsService.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/Ads.h"
#include "ui/PopupManager.h"

namespace game {

namespace {

using enum GameEventType;

constexpr int kFramesToWait = 2;       // in case a more important request still arrives
constexpr float kSettlingTime = 0.5f;  // real seconds

// A type that is missing here would never be launched: its request would wait until the hotel
// closes.
constexpr GameEventType kPriorityOrder[] = {
    CurrencySeparationShow, TicketsRemovalShow,      StarsPopupShow,    UnlockZoneShow,     MarathonPopup,
    SpecialHotelPopupQuit,  SpecialOfferShow,        DailyBonus,        PlayerUpgradePopup, OfferPopup,
    SpecialHotelPopupShow,  GameEventType::Tutorial, DayResultsShow,    PiggyBank,          CloudReward,
    ModularEventStart,      EndlessOfferPopup,       ModularOfferPopup, MultiOfferPopup,
};

}  // namespace

GameEventsService::GameEventsService(HotelsController& hotelsController, game::PopupManager& popupManager,
                                     std::shared_ptr<TimeService> time, std::shared_ptr<GameStateService> gameState)
    : _hotelsController(hotelsController),
      _popupManager(popupManager),
      _time(std::move(time)),
      _gameState(std::move(gameState)) {
  _time->SubscribeOnUpdate({this, &GameEventsService::Update});
  hotelsController.OnHotelLoaded.Add(this, &GameEventsService::HotelsController_OnHotelLoaded);
  hotelsController.OnHotelClosed.Add(this, &GameEventsService::HotelsController_OnHotelClosed);
  hotelsController.OnInitialized.Add(this, &GameEventsService::HotelsController_OnInitialized);
}

engine::Completion<Turn> GameEventsService::TryShowEvent(GameEventType type, const engine::Mortal& target) {
  const engine::Completion<Turn> turn;
  if (IsEventSheduled(type, target)) {
    engine::LogError("Event for target is already scheduled: {}", ShortTypeName(typeid(target)));
    return turn;
  }
  _eventsQueue[type].push_back({target.Id(), turn});
  return turn;
}

bool GameEventsService::IsEventSheduled(GameEventType type, const engine::Mortal& target) const {
  const auto* requests = _eventsQueue.Find(type);
  return requests && Contains(*requests, target.Id(), &GameEventInfo::target);
}

bool GameEventsService::LaunchIsBlocked() const {
  return Ads::IsShowing() || _popupManager->IsBusy() || _gameState->CurrentState() != GameStateType::Ingame;
}

void GameEventsService::Update(float) {
  const bool hasSettled = _canLaunchEvents && _wasHotelsControllerInitialized;
  const bool isWayFree = hasSettled && HasRequests() && !IsBusy() && !LaunchIsBlocked();
  // One blocked frame starts the count again. A lesson held back by walking leaves it running, so
  // it can begin in the first free frame after the pointer is up.
  _freeFrames = isWayFree ? _freeFrames + 1 : 0;
  if (_freeFrames < kFramesToWait) return;
  // While the player steers, no lesson begins: it would take the joystick away from him.
  const bool isWalking = engine::App::Get().pointer.IsDown();
  const auto next = std::ranges::find_if(kPriorityOrder, [&](GameEventType type) {
    return _eventsQueue.Find(type) && !(isWalking && type == GameEventType::Tutorial);
  });
  if (next != std::end(kPriorityOrder)) Launch(*next);
}

void GameEventsService::Launch(GameEventType type) {
  auto& requests = *_eventsQueue.Find(type);
  // Taken out first, since removing the type destroys the list that `requests` refers to. Requests
  // of one type are served in the order they came.
  const GameEventInfo request = std::move(requests.front());
  requests.erase(requests.begin());
  if (requests.empty()) _eventsQueue.Remove(type);

  _activeEvent = type;
  OnGameEventStateChanged.Raise(type, true);
  // The turn points at this service without owning it; its deleter only reports the number. If
  // turn 4 is cut off by a closing hotel and let go while turn 5 runs, the numbers differ and turn
  // 5 goes on.
  const auto end = [self = engine::Ref(*this), number = ++_turnNumber](const void*) {
    if (self) self->EndTurn(number);
  };
  request.turn.Set(Turn(this, end));
}

void GameEventsService::EndTurn(int number) {
  if (IsBusy() && number == _turnNumber) EndActiveEvent();
}

// The type is cleared before the event is raised, so listeners already find the service idle.
void GameEventsService::EndActiveEvent() { OnGameEventStateChanged.Raise(std::exchange(_activeEvent, None), false); }

void GameEventsService::HotelsController_OnInitialized() {
  const auto settle = [this] { _wasHotelsControllerInitialized = true; };
  engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle)).IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelLoaded(GameSession&) {
  const auto settle = [this] { _canLaunchEvents = true; };
  _settling = engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle));
  _settling.IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelClosed(GameSession&) {
  // Without this, a hotel closed within the settling time would still allow launches afterwards.
  _settling.Kill();
  _canLaunchEvents = false;
  if (IsBusy()) EndActiveEvent();
  _eventsQueue.Clear();
}

}  // namespace game
