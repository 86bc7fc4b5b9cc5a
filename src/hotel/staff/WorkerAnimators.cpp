/*
 * Registers the animator parameters, parent class first. The setters dereference them, so they may
 * be called only after `OnCreated`.
 */
#include "hotel/staff/WorkerAnimators.h"

namespace game {

void WorkerAnimator::OnCreated() {
  BaseMovementAnimator::OnCreated();
  _isOnRollers = AddParameter<AnimatorBoolParameter>("HasRollers");
}

void CleanerAnimator::OnCreated() {
  WorkerAnimator::OnCreated();
  _isCleaning = AddParameter<AnimatorBoolParameter>("IsCleaning");
}

void SupplierAnimator::OnCreated() {
  WorkerAnimator::OnCreated();
  _hasBoxes = AddParameter<AnimatorBoolParameter>("HasBoxes");
}

}  // namespace game
