#pragma once

#include <vector>

#include "hotel/staff/CleaningWorker.h"

namespace game {
class CleaningZone;
class RestPlaceBase;

/// Cleans the places of a resting room, the one that has waited longest first.
class PoolCleaner : public CleaningWorker {
 public:
  enum class State { Wait, Followingtarget, Cleaning };

  static void Describe(engine::Fields<PoolCleaner>& fields) { fields.Inherit<Worker>(); }
  void OnUpdate() override;

  /// Adds the spots that are dirty there, each only once.
  void AddTarget(const RestPlaceBase& place);
  void RemoveTarget(const RestPlaceBase& place);
  State CurrentState() const { return _currentState; }

 private:
  void Evaluate();
  void GoOn();
  CleaningZone* FindTarget() const;
  bool IsWanted() const;

  State _currentState = State::Wait;
  engine::Ref<CleaningZone> _currentTarget;
  std::vector<engine::Ref<CleaningZone>> _targets;
};

}  // namespace game
