#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/base/Event.h"
#include "engine/camera/Camera.h"
#include "engine/tween/Tween.h"
#include "hotel/GameEventsService.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace game {
class GameSession;

/// Plays short camera flights, one after another: to a change that waits for the camera (such as a new level), to a
/// zone that appears, to a spot that is pointed out. Asks the GameEventsService for its turn.
class UpgradeUnlockVisualHandler : public engine::Component {
 public:
  engine::Ref<engine::VirtualCamera> upgradeCamera;
  bool AreSimpleEventsBlocked = false;  // while a level-up is presented

  static void Describe(engine::Fields<UpgradeUnlockVisualHandler>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  void Initialize(GameSession& gameSession);
  void Deinitialize();

  bool HasPendingActions() const;
  bool HasTasks() const { return HasPendingActions() || _show.IsAlive(); }

 private:
  using Targeter = std::function<engine::Ref<engine::Node>()>;
  struct Show {
    Targeter getTarget;
    std::function<void()> action;
    float duration = 0.5f;
    float delay = 0;
    UpgradeEventType type = UpgradeEventType::None;
    std::function<bool()> isSeen;
  };
  enum class Kind { Level, Zone, Hint };

  void Events_Listener(const IEvent& evt);
  bool IsWorthFlight(const ShowUpgradeUnlockEvent& evt) const;
  void TakeZone(const ShowUpgradeUnlockEvent& evt);
  void TakeHint(const SimpleShowEvent& evt);
  engine::Task<> AskForTurn();
  void RunDelays(float seconds);
  void SortHints();
  void Play(Kind kind, const Show& show);
  bool IsInMiddle(const engine::Node& target) const;
  void FlyTo(engine::Node* target);
  void RevealWhatIsSeen();
  void CameraOff();
  void SetTouches(bool areEnabled);
  std::deque<Show>& QueueOf(Kind kind);

  engine::Ref<GameSession> _session;
  std::vector<Show> _delayedLevels, _delayedZones;  // requests whose delays haven't passed yet
  std::deque<Show> _readyLevels, _readyZones, _hints;
  engine::Ref<Hallway> _lastUnlockedHallway;
  engine::Tween _show;
  Turn _turn;  // until all flights are done
  bool _isShowScheduled = false;
  bool _areTouchesOff = false;
};

}  // namespace game
