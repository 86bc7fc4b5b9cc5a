#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/State.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
struct Cost;

struct RoomUpgradeData;
class InteractionWithZone;
class LockedZone;
class UnlockZone;
class UpgradeLimiter;

/// Decides whether the zone of an upgrader's next level is shown, hidden, or replaced by a sign that names the hotel
/// level needed, and has a newly allowed one revealed before the player's eyes.
class UpgraderLockStateHandler : public engine::Mortal {
 public:
  enum class UnlockZoneState {
    None,    // nothing decided yet
    Active,  // shown, can be paid
    LockedAndHidden,
    LockedByLevel,      // a sign shows the hotel level needed
    LockedByResources,  // a sign that names no level; nothing sets this state now
    FullyUpgraded,
  };

  struct Ctx {
    engine::Ref<engine::Node> rootObject;
    engine::Ref<UnlockZone> activateZone;
    engine::Ref<LockedZone> lockedZone;  // a sign that stands there already
    engine::Ref<UpgradeLimiter> limiter;
    std::function<void(std::function<void()>)> onUpgradeUnlocked;
    std::function<void()> onUpgradeZoneShownUnlocked;
    UpgradeEventType upgradeEventType = UpgradeEventType::None;
    std::function<engine::vec3()> getZonePosition;
    std::function<bool()> getIsFullyUpgraded;
    std::function<int()> getLevel;
    std::string itemSaveId;
    std::function<std::shared_ptr<game::Cost>()> getNextUpgradeCost;
  };

  explicit UpgraderLockStateHandler(Ctx context);

  void CheckState();
  /// Whether the step up from this level, once paid, may be applied now.
  bool CanUnlockLevel(int level);
  /// `FullyUpgraded` is final.
  void ForceSetState(UnlockZoneState state) {
    if (CurrentState() != UnlockZoneState::FullyUpgraded) _currentState.SetState(state);
  }
  void ForceHideShowActiveZone(bool isActive);
  UnlockZoneState CurrentState() const { return _currentState.CurrentState(); }

  /// The zone of the coming level has been revealed; stored.
  bool WasLastUpgradeUnlocked() const;

 private:
  bool CanUpgradeNextLevel();
  bool IsLockedByLevel() const;
  void HideAndReveal();
  void Reveal(bool immediate, std::function<void()> onComplete);
  void State_OnChangeState(UnlockZoneState previous, UnlockZoneState next);
  void ReleaseLockedZone(bool immediate);
  engine::Task<> UpdateLockedZone(bool immediate);

  Ctx _context;
  game::State<UnlockZoneState> _currentState;
  engine::Ref<LockedZone> _lockedZone;
  int _savedLevel = -1;
};

}  // namespace game
