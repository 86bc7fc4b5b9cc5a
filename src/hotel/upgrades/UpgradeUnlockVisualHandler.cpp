/*
 * Collects requests for camera flights from the game's events and plays them one at a time. Levels
 * and zones first wait out their delays, then move to ready queues; hints go straight to a queue
 * of their own. The first request to arrive while nothing is pending asks GameEventsService for a
 * turn, and OnUpdate stands still until the answer comes. After that, OnUpdate starts a flight
 * whenever _show has ended, and the turn is given back when a flight completes with nothing left
 * pending. Touches are off from the start of a flight until the camera is released.
 */
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/Feedback.h"
#include "ui/UIController.h"

namespace game {

namespace {

constexpr engine::vec2 kMiddle{0.4f, 0.3f};  // share of the screen, to each side of its centre, that no button covers
constexpr float kWay = 0.65f, kStay = 0.4f;  // seconds: the flight to a target, and the stay there
// seconds by which tags begin to grow before the camera arrives, so that prices can be read in time
constexpr float kAhead = 0.3f;

}  // namespace

void UpgradeUnlockVisualHandler::Describe(engine::Fields<UpgradeUnlockVisualHandler>& fields) {
  fields.Add<&UpgradeUnlockVisualHandler::upgradeCamera>("upgradeCamera");
}

void UpgradeUnlockVisualHandler::OnCreated() {
  if (upgradeCamera) upgradeCamera->GetNode().SetActive(false);
}

void UpgradeUnlockVisualHandler::Initialize(GameSession& gameSession) {
  _session = gameSession;
  The<GameEventSystem>().Listener.Add(this, &UpgradeUnlockVisualHandler::Events_Listener);
  const auto hallways = _session->Hotel->Rooms->UnlockedHallway();
  if (!hallways.empty()) _lastUnlockedHallway = hallways.back();
  const engine::Ref<engine::VirtualCamera> main = _session->Hotel->cameraController->virtualCamera;
  if (!upgradeCamera || !main) return;
  upgradeCamera->GetNode().SetPosition(main->GetNode().Position());
  upgradeCamera->GetNode().SetRotation(main->GetNode().Rotation());
}

void UpgradeUnlockVisualHandler::Deinitialize() {
  if (_session) {
    The<GameEventSystem>().Listener.Remove(this, &UpgradeUnlockVisualHandler::Events_Listener);
  }
  _turn = nullptr;
  _show.Kill();
  if (upgradeCamera) upgradeCamera->GetNode().SetActive(false);
  // Killing the sequence also drops its call to CameraOff, so touches have to be restored here.
  if (_areTouchesOff) SetTouches(true);
}

bool UpgradeUnlockVisualHandler::HasPendingActions() const {
  return !_delayedLevels.empty() || !_readyLevels.empty() || !_delayedZones.empty() || !_readyZones.empty() ||
         !_hints.empty();
}

// --- Requests ---

void UpgradeUnlockVisualHandler::Events_Listener(const IEvent& evt) {
  const bool wasPending = HasPendingActions();
  if (const auto* bought = evt.As<ItemUpgradeEvent>()) {
    auto* hallway = bought->item ? dynamic_cast<Hallway*>(bought->item->LinkedObject()) : nullptr;
    if (!bought->force && hallway) _lastUnlockedHallway = hallway;
  } else if (const auto* unlock = evt.As<ShowUpgradeUnlockEvent>()) {
    TakeZone(*unlock);
  } else if (const auto* upgrade = evt.As<ShowUpgradeEvent>()) {
    _delayedLevels.push_back({[target = upgrade->target] { return target; }, upgrade->onPositonReachedCallback,
                              upgrade->showDuration, upgrade->delay});
  } else if (const auto* simple = evt.As<SimpleShowEvent>()) {
    TakeHint(*simple);
  }
  // A turn covers all that is pending, so it is asked for only when the first request arrives.
  if (wasPending || !HasPendingActions()) return;
  AskForTurn().Detach();
}

/// Whether the camera should fly to a new zone. Wings, restaurants and the elevator are worth it even in plain view,
/// others only out of sight. With `showNearestUpgrade` off, all are worth it except those in the wing that was bought
/// last.
bool UpgradeUnlockVisualHandler::IsWorthFlight(const ShowUpgradeUnlockEvent& evt) const {
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  if (lessons && !lessons->WasTutorialCompleted(TutorialStateNew::BuyNewRoom)) return false;
  const bool isLarge =
      evt.upgradeEventType == UpgradeEventType::Zone || evt.upgradeEventType == UpgradeEventType::Elevator;
  const engine::Ref<engine::Node> target = evt.getTarget();
  if (!isLarge && !(target && target->IsActive())) return false;
  if (Remote().showNearestUpgrade != 1) return !evt.parentHall || evt.parentHall != _lastUnlockedHallway;
  return isLarge || evt.upgradeEventType == UpgradeEventType::Restaurant || !evt.isInsideCamFrustrum();
}

void UpgradeUnlockVisualHandler::TakeZone(const ShowUpgradeUnlockEvent& evt) {
  if (!IsWorthFlight(evt)) {
    // Without a flight the change itself must still happen, so the action runs at once and the
    // delay is ignored.
    if (evt.showAction) evt.showAction();
    return;
  }
  const Show show{evt.getTarget, evt.showAction, kStay, evt.delay, evt.upgradeEventType, evt.isInsideCamFrustrum};
  // Zones go to the front, an elevator behind the last zone, the rest to the end. An elevator
  // added to {Zone, Room} gives {Zone, Elevator, Room}; with no zone in the list it becomes
  // second.
  auto& list = _delayedZones;
  auto place = list.end();
  if (evt.upgradeEventType == UpgradeEventType::Zone) place = list.begin();
  if (evt.upgradeEventType == UpgradeEventType::Elevator && !list.empty()) {
    const auto lastZone = std::find_if(list.rbegin(), list.rend(),
                                       [](const Show& other) { return other.type == UpgradeEventType::Zone; });
    place = lastZone == list.rend() ? list.begin() + 1 : lastZone.base();
  }
  list.insert(place, show);
}

void UpgradeUnlockVisualHandler::TakeHint(const SimpleShowEvent& evt) {
  if (AreSimpleEventsBlocked || _show.IsAlive()) return;
  const Show show{[target = evt.target] { return target; }, evt.onShown, evt.delay};
  // Plays at once, without queue or turn; the check above has made sure that no other show is
  // running.
  if (evt.ignoreByGameEventsSystem) return Play(Kind::Hint, show);
  const bool isFree =
      !HasTasks() && !(ServiceLocator<GameEventsService>::Shared() && The<GameEventsService>().IsBusy());
  if (evt.canBeQueued || isFree) _hints.push_back(show);
}

engine::Task<> UpgradeUnlockVisualHandler::AskForTurn() {
  if (_turn || _isShowScheduled || !ServiceLocator<GameEventsService>::IsRegistered()) co_return;
  // Set before the wait, so that neither a second request is made nor OnUpdate runs. Delays
  // therefore don't count down until the turn is granted. Without the service the flag stays
  // false, and shows play without a turn.
  _isShowScheduled = true;
  _turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::UnlockZoneShow, *this);
  _isShowScheduled = false;
}

// --- Each frame ---

void UpgradeUnlockVisualHandler::OnUpdate() {
  if (_isShowScheduled || !_session) return;
  RunDelays(engine::App::Get().time.delta);
  if (_show.IsAlive()) return;
  // Hints come before levels and levels before zones, one show per call. While simple events are
  // blocked, only levels are played.
  for (const Kind kind : {Kind::Hint, Kind::Level, Kind::Zone}) {
    if (kind != Kind::Level && AreSimpleEventsBlocked) continue;
    if (kind == Kind::Hint) SortHints();
    std::deque<Show>& queue = QueueOf(kind);
    if (queue.empty()) continue;
    // A copy, because pop_front destroys the element and Play still reads it.
    const Show next = queue.front();
    queue.pop_front();
    return Play(kind, next);
  }
}

void UpgradeUnlockVisualHandler::RunDelays(float seconds) {
  const auto run = [seconds](std::vector<Show>& waiting, auto moveOn) {
    for (Show& show : waiting) show.delay -= seconds;
    for (const Show& show : waiting) {
      if (show.delay <= 0) moveOn(show);
    }
    std::erase_if(waiting, [](const Show& show) { return show.delay <= 0; });
  };
  run(_delayedLevels, [this](const Show& show) { _readyLevels.push_back(show); });
  // Zone delays stand still during a level-up, while level delays go on.
  if (AreSimpleEventsBlocked) return;
  run(_delayedZones, [this](const Show& show) {
    if (show.type == UpgradeEventType::Zone) {
      // TakeZone puts the newest zone first, so pushing to the front turns the order round again:
      // of zones A and then B, waiting as {B, A} and due in the same frame, A is flown to first.
      _readyZones.push_front(show);
    } else {
      _readyZones.push_back(show);
    }
  });
}

/// When there are many hints, only those near the player are shown, in an order that keeps the camera's way short.
void UpgradeUnlockVisualHandler::SortHints() {
  const auto wanted = static_cast<std::size_t>(std::max(Remote().hotelInitialPreviewPointsCount, 0));
  // With a wanted count of 3 and 5 hints, the 3 nearest to the player stay and the other 2 are
  // dropped without their actions. After one has been played, 2 are left, which is below 3, so the
  // chosen order stands.
  if (wanted == 0 || _hints.size() < std::max<std::size_t>(wanted, 2)) return;
  const auto distanceTo = [](engine::vec3 from) {
    return [from](const Show& show) {
      const auto target = show.getTarget();
      // A hint whose target is gone counts as very far away and so sorts towards the end. Squared
      // distances are enough for comparing.
      const engine::vec3 way = target ? target->Position() - from : engine::vec3(1e6f);
      return glm::dot(way, way);
    };
  };
  engine::vec3 from =
      _session->Hotel->playerCharacter ? _session->Hotel->playerCharacter->GetNode().Position() : engine::vec3(0);
  std::vector<Show> shows;
  for (const Show& show : _hints) {
    const auto distance = distanceTo(from);
    shows.insert(std::ranges::upper_bound(shows, distance(show), {}, distance), show);
  }
  shows.resize(std::min(shows.size(), wanted));
  _hints.clear();
  // Each pass takes the hint nearest to the one before it, starting from the player.
  while (!shows.empty()) {
    const auto nearest = std::ranges::min_element(shows, {}, distanceTo(from));
    if (const auto target = nearest->getTarget()) from = target->Position();
    _hints.push_back(*nearest);
    shows.erase(nearest);
  }
}

std::deque<UpgradeUnlockVisualHandler::Show>& UpgradeUnlockVisualHandler::QueueOf(Kind kind) {
  return kind == Kind::Hint ? _hints : kind == Kind::Level ? _readyLevels : _readyZones;
}

void UpgradeUnlockVisualHandler::Play(Kind kind, const Show& show) {
  const engine::Ref<engine::Node> target = show.getTarget();
  // With touches off, the camera is still away on an earlier flight, so even a target in view
  // needs a flight of its own.
  const bool isSeen = kind == Kind::Level && !_areTouchesOff && target && IsInMiddle(*target);
  if (!isSeen) FlyTo(target.Get());
  const float ahead = kind == Kind::Zone ? kAhead : 0;
  engine::Sequence flight;
  flight.Link(*this);
  // For a zone, the action runs at 0.65 - 0.3 = 0.35 s, the other zones in view are revealed at
  // 0.65 s, and the stay ends at 1.05 s. For a level, the action runs at 0.65 s and the request
  // sets the stay. The times are the same when no flight is needed.
  flight.AppendInterval(kWay - ahead)
      .AppendCall([kind, action = show.action] {
        if (action) action();
        if (kind == Kind::Zone) PlaySound(SoundType::open_upgrade);
      })
      .AppendInterval(ahead)
      .AppendCall([this, kind] {
        if (kind == Kind::Zone) RevealWhatIsSeen();
      })
      .AppendInterval(kind == Kind::Level ? show.duration : kStay)
      .AppendCall([this, kind] {
        // The next flight may have to wait for a level-up popup: until then the player is free to play.
        const bool isHeldBack = AreSimpleEventsBlocked && kind != Kind::Level;
        // While more shows of the same kind wait, the camera stays out and goes straight on to the
        // next target.
        if (_areTouchesOff && (QueueOf(kind).empty() || isHeldBack)) CameraOff();
      });
  flight.OnComplete([this] {
    if (!HasPendingActions()) _turn = nullptr;
  });
  _show = flight;
}

/// A level that appears in plain view needs no camera flight.
bool UpgradeUnlockVisualHandler::IsInMiddle(const engine::Node& target) const {
  const auto camera = _session->Hotel->worldCamera;
  if (!camera) return false;
  const engine::vec2 place = camera->WorldToViewport(target.Position());
  // The viewport's centre is 0.5, so x must lie between 0.1 and 0.9 and y between 0.2 and 0.8.
  return glm::all(glm::lessThan(glm::abs(place - 0.5f), kMiddle));
}

void UpgradeUnlockVisualHandler::FlyTo(engine::Node* target) {
  if (upgradeCamera && target) {
    upgradeCamera->follow = *target;
    upgradeCamera->lookAt = *target;
    upgradeCamera->GetNode().SetActive(true);
  }
  // Done even without a target, since the sequence in Play runs all the same and its CameraOff
  // undoes it.
  SetTouches(false);
  PlaySound(SoundType::motion_camera);
}

/// Reveals the waiting zones that are in view already, so that the camera needn't fly to each.
void UpgradeUnlockVisualHandler::RevealWhatIsSeen() {
  // The queue is emptied first because the loop refills it with the zones that still need a
  // flight, in their old order. A zone without an isSeen test is kept too.
  for (std::deque<Show> waiting = std::exchange(_readyZones, {}); const Show& show : waiting) {
    if (!show.isSeen || !show.isSeen()) {
      _readyZones.push_back(show);
    } else if (show.action) {
      show.action();
    }
  }
}

void UpgradeUnlockVisualHandler::CameraOff() {
  if (upgradeCamera) upgradeCamera->GetNode().SetActive(false);
  SetTouches(true);
  PlaySound(SoundType::motion_camera);
}

void UpgradeUnlockVisualHandler::SetTouches(bool areEnabled) {
  // Recorded even when there is no UI, because Play and Deinitialize read this flag to tell
  // whether the camera must be released.
  _areTouchesOff = !areEnabled;
  if (!ServiceLocator<UIController>::Get()) return;
  The<UIController>().SetGameTouchState(areEnabled);
  The<UIController>().SetAllTouchState(areEnabled);
}

}  // namespace game
