/*
 * Adds animator parameters level by level: each override calls its base first, so cleaners and
 * suppliers also have the movement parameters and HasRollers.
 */
#include "staff/WorkerAnimators.h"

namespace staff {

void WorkerAnimator::OnCreated() {
  BaseMovementAnimator::OnCreated();
  _isOnRollers = AddParameter<core::AnimatorBoolParameter>("HasRollers");
}

void CleanerAnimator::OnCreated() {
  WorkerAnimator::OnCreated();
  _isCleaning = AddParameter<core::AnimatorBoolParameter>("IsCleaning");
}

void SupplierAnimator::OnCreated() {
  WorkerAnimator::OnCreated();
  _hasBoxes = AddParameter<core::AnimatorBoolParameter>("HasBoxes");
}

}  // namespace staff
