#include "hotel/GameEventsService.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "hotel/HotelsController.h"
#include "ui/PopupManager.h"

namespace game {

namespace {

using enum GameEventType;

constexpr int kUpdatesToSkip = 2;
constexpr float kSettlingTime = 0.5f;  // real seconds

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
  if (_canLaunchEvents && _wasHotelsControllerInitialized && !IsBusy()) Arm();
  return turn;
}

bool GameEventsService::IsEventSheduled(GameEventType type, const engine::Mortal& target) const {
  const auto* requests = _eventsQueue.Find(type);
  return requests && std::ranges::find(*requests, target.Id(), &GameEventInfo::target) != requests->end();
}

bool GameEventsService::BlockedByPopups() const { return _popupManager->IsBusy(); }

bool GameEventsService::BlockedByGameState() const { return _gameState->CurrentState() != GameStateType::Ingame; }

void GameEventsService::Arm() { _updatesToWait = kUpdatesToSkip; }

void GameEventsService::Update(float) {
  if (_updatesToWait < 0 || --_updatesToWait > 0) return;
  _updatesToWait = -1;
  LaunchNextEvent();
}

void GameEventsService::LaunchNextEvent() {
  if (_eventsQueue.IsEmpty() || IsBusy()) return;
  if (BlockedByPopups()) {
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
  Launch(*next);
}

void GameEventsService::Launch(GameEventType type) {
  auto& requests = *_eventsQueue.Find(type);
  const GameEventInfo request = std::move(requests.front());
  requests.erase(requests.begin());
  if (requests.empty()) _eventsQueue.Remove(type);

  _activeEvent = type;
  OnGameEventStateChanged.Raise(type, true);
  const auto end = [self = engine::Ref(*this), number = ++_turnNumber](const void*) {
    if (self) self->EndTurn(number);
  };
  request.turn.Set(Turn(this, end));
}

void GameEventsService::EndTurn(int number) {
  if (IsBusy() && number == _turnNumber) EndActiveEvent(true);
}

void GameEventsService::EndActiveEvent(bool launchesNext) {
  const GameEventType ended = std::exchange(_activeEvent, None);
  if (launchesNext) Arm();
  OnGameEventStateChanged.Raise(ended, false);
}

void GameEventsService::HotelsController_OnInitialized() {
  const auto settle = [this] {
    _wasHotelsControllerInitialized = true;
    if (_canLaunchEvents) LaunchNextEvent();
  };
  engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle)).IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelLoaded(GameSession&) {
  const auto settle = [this] {
    _canLaunchEvents = true;
    if (_wasHotelsControllerInitialized) LaunchNextEvent();
  };
  _settling = engine::CallAfter(*_hotelsController, kSettlingTime, engine::Handler<>(*this, settle));
  _settling.IgnoreTimeScale();
}

void GameEventsService::HotelsController_OnHotelClosed(GameSession&) {
  _settling.Kill();
  _canLaunchEvents = false;
  if (IsBusy()) EndActiveEvent(false);
  _eventsQueue.Clear();
}

void GameEventsService::PopupManager_OnPopupStateChanged(game::PopupType, bool) {
  if (BlockedByPopups()) return;
  _popupManager->OnPopupStateChanged.Remove(this, &GameEventsService::PopupManager_OnPopupStateChanged);
  _waitsForPopups = false;
  Arm();
}

void GameEventsService::GameState_OnGameStateChanged(GameStateType, GameStateType) {
  _gameState->OnGameStateChanged.Remove(this, &GameEventsService::GameState_OnGameStateChanged);
  _waitsForGameState = false;
  Arm();
}

}  // namespace game
