/*
 * Adds on/off animator parameters for skates, cleaning and boxes to the movement animator.
 * Cleaners and suppliers build on the general worker, so they can show skates as well.
 */
#pragma once

#include "hotel/player/BaseMovementAnimator.h"

/// What hired people show while they walk and work.
namespace game {

class WorkerAnimator : public BaseMovementAnimator {
 public:
  void OnCreated() override;
  void SetRollersState(bool isOnRollers) { _isOnRollers->SetValue(isOnRollers); }

 private:
  std::shared_ptr<AnimatorBoolParameter> _isOnRollers;
};

class CleanerAnimator : public WorkerAnimator {
 public:
  // Names the movement animator rather than the direct parent, because `WorkerAnimator` declares
  // no fields of its own.
  static void Describe(engine::Fields<CleanerAnimator>& fields) { fields.Inherit<BaseMovementAnimator>(); }
  void OnCreated() override;
  void SetCleaningState(bool isCleaning) { _isCleaning->SetValue(isCleaning); }

 private:
  std::shared_ptr<AnimatorBoolParameter> _isCleaning;
};

class SupplierAnimator : public WorkerAnimator {
 public:
  // As with the cleaner, the described fields come straight from the movement animator.
  static void Describe(engine::Fields<SupplierAnimator>& fields) { fields.Inherit<BaseMovementAnimator>(); }
  void OnCreated() override;
  void SetCarryingState(bool isCarryingSmth) { _hasBoxes->SetValue(isCarryingSmth); }

 private:
  std::shared_ptr<AnimatorBoolParameter> _hasBoxes;
};

}  // namespace game
