/*
 * Connects each pose of a guest to a bool parameter that is added by name when the component is
 * created.
 */
#include "hotel/guests/CustomerAnimator.h"

namespace game {

void CustomerAnimator::OnCreated() {
  BaseMovementAnimator::OnCreated();
  // These strings are the names used in the animator, so a parameter renamed there must be renamed
  // here too; the members may be called differently, as `isTakingSPA` and `isSittingInToilet`
  // show.
  const auto add = [this](const char* name) { return AddParameter<AnimatorBoolParameter>(name); };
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

}  // namespace game
