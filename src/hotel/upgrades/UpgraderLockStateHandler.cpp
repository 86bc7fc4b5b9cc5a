/*
 * Keeps an upgrader's zone in step with its level, its limiter and a stored flag that says the
 * coming level's zone was revealed. CheckState picks the state, and State_OnChangeState carries it
 * out on the zone and the lock sign. It runs again when the limiter raises OnUpgradeUnlocked. A
 * newly allowed zone is handed to the context's onUpgradeUnlocked as a callback, so the owner
 * decides when it appears. The callbacks and the loading of the sign can finish late, so they
 * check the state again before they act.
 */
#include "hotel/upgrades/UpgraderLockStateHandler.h"

#include "core/CloudPlayerPrefs.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Conditions.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/LockedZone.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeLimiter.h"

namespace game {

UpgraderLockStateHandler::UpgraderLockStateHandler(Ctx context)
    : _context(std::move(context)), _lockedZone(_context.lockedZone), _savedLevel(_context.getLevel()) {
  _currentState.OnChangeState.Add(this, &UpgraderLockStateHandler::State_OnChangeState);
  if (_context.limiter) _context.limiter->OnUpgradeUnlocked.Add(this, &UpgraderLockStateHandler::CheckState);
}

bool UpgraderLockStateHandler::WasLastUpgradeUnlocked() const {
  return engine::App::Get().preferences.GetInt("WasLastUpgradeUnlocked" + _context.itemSaveId) == 1;
}

bool UpgraderLockStateHandler::CanUpgradeNextLevel() {
  return !_context.limiter || _context.limiter->CanUpgradeNextLevel(_context.getLevel());
}

bool UpgraderLockStateHandler::CanUnlockLevel(int level) {
  // A level above the given one means that the step has been applied already, so the limiter isn't
  // asked.
  return _context.getLevel() > level || !_context.limiter || _context.limiter->CanUpgradeNextLevel(level);
}

bool UpgraderLockStateHandler::IsLockedByLevel() const {
  // The limiter has a current condition only after CanUpgradeNextLevel has failed, so that must be
  // called first. Without one, the cast of a null pointer gives null and the answer is false.
  return _context.limiter && dynamic_cast<game::HotelLevelReachedCondition*>(_context.limiter->CurrentCondition());
}

void UpgraderLockStateHandler::CheckState() {
  const UnlockZoneState state = CurrentState();
  if (state == UnlockZoneState::FullyUpgraded || !_context.rootObject || !_context.rootObject->IsActive()) return;
  if (_context.getIsFullyUpgraded()) return ForceSetState(UnlockZoneState::FullyUpgraded);

  // The stored flag outweighs the limiter: a zone that was revealed once isn't locked again. The
  // limiter is asked first, which also makes it watch the unmet condition.
  if (!CanUpgradeNextLevel() && !WasLastUpgradeUnlocked()) {
    if (state != UnlockZoneState::LockedByLevel) {
      // Hides the zone and releases any old sign. On this path LockedByLevel is then not entered
      // from None, so its sign doesn't appear as an immediate one.
      ForceSetState(UnlockZoneState::LockedAndHidden);
      if (IsLockedByLevel()) ForceSetState(UnlockZoneState::LockedByLevel);
    }
  } else if (_context.activateZone) {
    const auto cost = _context.getNextUpgradeCost();
    const bool isFree = cost && cost->IsZero() && _context.upgradeEventType != UpgradeEventType::Zone;
    // A zone revealed in an earlier session comes back without a new show, and so does a free
    // step, unless it is a wing. A missing cost doesn't count as free.
    if ((state == UnlockZoneState::None && WasLastUpgradeUnlocked()) || isFree) {
      ForceSetState(UnlockZoneState::Active);
    } else if (state == UnlockZoneState::Active && _savedLevel < _context.getLevel()) {
      HideAndReveal();
    } else if (state != UnlockZoneState::Active) {
      // The callback may run much later, when this handler is gone or the last level has been
      // reached.
      _context.onUpgradeUnlocked([self = engine::Ref<UpgraderLockStateHandler>(*this)] {
        if (self && self->CurrentState() != UnlockZoneState::FullyUpgraded)
          self->ForceSetState(UnlockZoneState::Active);
      });
    }
  }
  _savedLevel = _context.getLevel();
}

namespace {

/// Blocks all zones for the characters who stand where a new zone will appear: until it is there, until it turns out
/// not to come, or until they have walked away.
class Onlookers {
 public:
  explicit Onlookers(std::vector<engine::Ref<InteractionWithZone>> characters) : _characters(std::move(characters)) {
    for (const auto& character : _characters) {
      _places.push_back(character ? character->GetNode().Position() : engine::vec3(0));
    }
    Block(true);
  }
  ~Onlookers() { Block(false); }

  // Takes a weak pointer so that this wait doesn't keep the block alive; if the onlookers are
  // released earlier, the wait simply ends.
  static engine::Task<> FreeWhenGone(std::weak_ptr<Onlookers> onlookers) {
    co_await engine::Until([onlookers] {
      const auto present = onlookers.lock();
      return !present || present->AreGone();
    });
    if (const auto present = onlookers.lock()) present->Block(false);
  }

 private:
  bool AreGone() const {
    constexpr float kAway = 1.6f;
    for (std::size_t i = 0; i < _characters.size(); ++i) {
      // One character still within 1.6 of their old place keeps all of them blocked. A character
      // that no longer exists counts as gone.
      if (_characters[i] && glm::distance(_characters[i]->GetNode().Position(), _places[i]) < kAway) return false;
    }
    return true;
  }
  void Block(bool isBlocked) {
    for (const auto& character : _characters) {
      if (character) character->BlockInteraction(isBlocked);
    }
    // Emptied so that the destructor doesn't unblock the same characters a second time.
    if (!isBlocked) _characters.clear();
  }

  std::vector<engine::Ref<InteractionWithZone>> _characters;
  std::vector<engine::vec3> _places;  // where they stood
};

}  // namespace

/// Hides the zone after a purchase, and reveals it for the next level. Whoever stands there can't go on paying by
/// accident.
void UpgraderLockStateHandler::HideAndReveal() {
  const auto onlookers = std::make_shared<Onlookers>(_context.activateZone->Characters());
  _context.activateZone->Hide();
  Onlookers::FreeWhenGone(onlookers).Detach();
  // The callback shares ownership of the onlookers. If it is dropped without running, they are
  // unblocked by the destructor. If it runs, the empty function given to Reveal does nothing but
  // hold them until the zone lets go of it. The state stays Active throughout, so Reveal is called
  // directly.
  _context.onUpgradeUnlocked([self = engine::Ref<UpgraderLockStateHandler>(*this), onlookers] {
    if (self) self->Reveal(false, [onlookers] {});
  });
}

void UpgraderLockStateHandler::Reveal(bool immediate, std::function<void()> onComplete) {
  engine::App::Get().preferences.SetInt("WasLastUpgradeUnlocked" + _context.itemSaveId, 1);
  _context.onUpgradeZoneShownUnlocked();
  if (_context.activateZone) _context.activateZone->Show(immediate, std::move(onComplete));
}

void UpgraderLockStateHandler::ForceHideShowActiveZone(bool isActive) {
  // In other states the zone is hidden for a reason, and showing it here would offer a locked
  // level.
  if (CurrentState() != UnlockZoneState::Active || !_context.activateZone) return;
  if (isActive) {
    _context.activateZone->Show(true);
  } else {
    _context.activateZone->Hide();
  }
}

void UpgraderLockStateHandler::State_OnChangeState(UnlockZoneState previous, UnlockZoneState next) {
  const bool isFirst = previous == UnlockZoneState::None;
  const bool needsSign = next == UnlockZoneState::LockedByLevel || next == UnlockZoneState::LockedByResources;
  if (!needsSign) ReleaseLockedZone(next == UnlockZoneState::FullyUpgraded);
  switch (next) {
    case UnlockZoneState::None: break;
    // The flag is read before Reveal sets it, so a zone that was never revealed is shown with its
    // animation even as the first state.
    case UnlockZoneState::Active: Reveal(isFirst && WasLastUpgradeUnlocked(), {}); break;
    case UnlockZoneState::LockedAndHidden:
      if (_context.activateZone) _context.activateZone->Hide();
      break;
    case UnlockZoneState::LockedByLevel:
    case UnlockZoneState::LockedByResources:
      if (_context.activateZone) _context.activateZone->Hide();
      UpdateLockedZone(isFirst).Detach();
      break;
    case UnlockZoneState::FullyUpgraded:
      if (_context.activateZone) {
        _context.activateZone->Deinitialize();
        engine::Destroy(_context.activateZone->GetNode());
        _context.activateZone = nullptr;
      }
      break;
  }
}

void UpgraderLockStateHandler::ReleaseLockedZone(bool immediate) {
  // The field is cleared at once, so a new sign can be made while the old one is still hiding.
  const engine::Ref<LockedZone> sign = std::exchange(_lockedZone, nullptr);
  if (!sign) return;
  if (immediate) return engine::Destroy(sign->GetNode());
  sign->Hide([sign] { engine::Destroy(sign->GetNode()); });
}

engine::Task<> UpgraderLockStateHandler::UpdateLockedZone(bool immediate) {
  if (!_lockedZone && _context.activateZone) {
    engine::Node& zone = _context.activateZone->GetNode();
    const engine::Ref<engine::Node> made = co_await engine::App::Get().assets.Instantiate(
        The<RoomUpgradeData>().lockedZone.Key(), engine::Ref<engine::Node>(zone.Parent()));
    if (!made) co_return;
    // The state may have changed while the sign was loading, or a second call may have finished
    // first.
    if (_lockedZone ||
        (CurrentState() != UnlockZoneState::LockedByLevel && CurrentState() != UnlockZoneState::LockedByResources)) {
      engine::Destroy(*made);  // the sign isn't needed any more, or there is another one already
      co_return;
    }
    made->SetPosition(_context.getZonePosition());
    if (_context.activateZone) made->SetRotation(_context.activateZone->GetNode().Rotation());
    made->SetLocalScale(0.0f);
    _lockedZone = made->Need<LockedZone>();
  }
  if (!_lockedZone) co_return;
  _lockedZone->GetNode().SetActive(true);
  _lockedZone->Show(immediate);
  // The condition may have been released during the wait, and without it there is no level to
  // name.
  if (!IsLockedByLevel()) co_return;
  const auto& condition = dynamic_cast<game::HotelLevelReachedCondition&>(*_context.limiter->CurrentCondition());
  const int shown = condition.Level() + 1;  // players count from 1
  _lockedZone->SetState(UnlockZoneState::LockedByLevel, shown, "zone_lock_req"_text, {std::to_string(shown)});
}

}  // namespace game
