/*
 * Registers the guest's animation flags as bool parameters once the base animator is set up, and
 * keeps each in a field.
 */
#include "hotel/CustomerAnimator.h"

namespace hotel {

void CustomerAnimator::OnCreated() {
  BaseMovementAnimator::OnCreated();
  // The strings name the parameters and can differ from the fields: isEatingAtTheTable goes by
  // "TableEating".
  const auto add = [this](const char* name) { return AddParameter<core::AnimatorBoolParameter>(name); };
  isSleeping = add("IsSleeping");
  wantToilet = add("WantToilet");
  isSittingInToilet = add("SittingInToilet");
  isHappy = add("IsHappy");
  isSittingAtTheTable = add("SittingAtTheTable");
  isEatingAtTheTable = add("TableEating");
  isBrowsing = add("IsBrowsing");
  isSunbedLaying = add("IsSunbedLaying");
  hasBoxes = add("HasBoxes");
  isWalkingWithCan = add("WalkingWithCan");
  isWaving = add("IsWaving");
  isYogaSitting = add("IsYogaSitting");
  isDancing = add("IsDancing");
  isFishing = add("IsFishing");
  isSpectating = add("IsSpectating");
  isTakingSPA = add("IsTakingSPA");
}

}  // namespace hotel
