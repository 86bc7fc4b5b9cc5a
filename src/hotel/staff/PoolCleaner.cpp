/*
 * Lets a cleaner choose his own work from a list of dirty spots. Each decision either keeps the
 * current spot or calls GoOn to pick another. He goes from Wait to Followingtarget to Cleaning,
 * and returns to Wait when there is no dirty spot left that he can reach.
 */
#include "hotel/staff/PoolCleaner.h"

#include <algorithm>

#include "core/Collections.h"
#include "engine/App.h"
#include "hotel/rooms/RestPlaceBase.h"

namespace game {

namespace {

bool IsReachable(const CleaningZone& zone, engine::vec3 from) {
  constexpr float kDistance = 0.2f;
  const engine::Navigation& navigation = engine::App::Get().navigation;
  // The spot itself may lie just off the walkable area, so a point within 0.2 of it will do.
  const auto place = navigation.FindNear(zone.TargetPoint(), kDistance);
  return place && !navigation.FindPath(from, *place).empty();
}

}  // namespace

void PoolCleaner::AddTarget(const RestPlaceBase& place) {
  for (const auto& zone : place.cleaningZones) {
    const bool isNew = !Contains(_targets, zone);
    if (isNew && !zone->IsReady()) _targets.push_back(zone);
  }
}

void PoolCleaner::RemoveTarget(const RestPlaceBase& place) {
  // If his current spot is among them, IsWanted turns false and the next decision takes him off
  // it.
  std::erase_if(_targets, [&place](const auto& zone) { return Contains(place.cleaningZones, zone); });
}

void PoolCleaner::OnUpdate() {
  if (IsTimeToDecide()) Evaluate();
}

/// Whether his spot still needs him: somebody else may have cleaned it meanwhile.
bool PoolCleaner::IsWanted() const {
  return _currentTarget && !_currentTarget->IsReady() && Contains(_targets, _currentTarget);
}

/// Skips spots that are clean already or can't be reached, so that they don't hold up the others.
CleaningZone* PoolCleaner::FindTarget() const {
  const engine::vec3 here = GetNode().Position();
  // Takes the first match in the list, not the nearest, and stops there, so no further paths are
  // searched.
  const auto next = std::ranges::find_if(
      _targets, [here](const auto& zone) { return zone && !zone->IsReady() && IsReachable(*zone, here); });
  return next == _targets.end() ? nullptr : next->Get();
}

void PoolCleaner::Evaluate() {
  if (!IsWanted()) return GoOn();
  // Nothing to do while he is still walking, or already cleaning a spot that isn't ready yet.
  if (_currentState != State::Followingtarget || !movement->agent->HasArrived()) return;
  _currentState = State::Cleaning;
  SetCleaning(true);
}

void PoolCleaner::GoOn() {
  // Ends the cleaning animation before he walks to another spot or back.
  if (_currentState == State::Cleaning) SetCleaning(false);
  _currentTarget = FindTarget();
  if (_currentTarget) {
    _currentState = State::Followingtarget;
    movement->SetDestination(_currentTarget->TargetPoint());
  } else if (_currentState != State::Wait) {
    // The state is checked above so that he is sent back once, not again at every decision without
    // work.
    _currentState = State::Wait;
    GoToCollectionPoint();
  }
}

}  // namespace game
