/*
 * Gives each pose of a guest its own switch, which writes one bool parameter of the animator. No
 * switch turns another one off, so whoever starts a new pose must also end the old one. `IsIdle`
 * reads the other way, from the animator's current state, and so can lag behind the switches.
 */
#pragma once

#include "hotel/player/BaseMovementAnimator.h"

namespace game {

/// The poses of a guest. Each stays until it is switched off.
class CustomerAnimator : public BaseMovementAnimator {
 public:
  static void Describe(engine::Fields<CustomerAnimator>& fields) { fields.Inherit<BaseMovementAnimator>(); }
  void OnCreated() override;

  void SetSleep(bool isOn) { isSleeping->SetValue(isOn); }
  void SetWantToilet(bool isOn) { wantToilet->SetValue(isOn); }
  // Not for toilets alone: `Customer` also uses it for resting places such as the cinema.
  void SetSettingOnToilet(bool isOn) { isSittingInToilet->SetValue(isOn); }
  void SetIsHappy(bool isOn) { isHappy->SetValue(isOn); }
  void SetTableSitting(bool isOn) { isSittingAtTheTable->SetValue(isOn); }
  void SetEating(bool isOn) { isEatingAtTheTable->SetValue(isOn); }
  void SetBrowsing(bool isOn) { isBrowsing->SetValue(isOn); }
  void SetLayingOnSunbed(bool isOn) { isSunbedLaying->SetValue(isOn); }
  void SetHasBoxes(bool isOn) { hasBoxes->SetValue(isOn); }
  void SetWalkingWithCan(bool isOn) { isWalkingWithCan->SetValue(isOn); }
  void SetWaving(bool isOn) { isWaving->SetValue(isOn); }
  void SetYogaSitting(bool isOn) { isYogaSitting->SetValue(isOn); }
  void SetDancing(bool isOn) { isDancing->SetValue(isOn); }
  void SetFishing(bool isOn) { isFishing->SetValue(isOn); }
  void SetSpectating(bool isOn) { isSpectating->SetValue(isOn); }
  void SetSPA(bool isOn) { isTakingSPA->SetValue(isOn); }

  /// Standing or walking, without a special pose.
  bool IsIdle() const { return animator->CurrentState() == "Movement"; }

 private:
  using Pose = std::shared_ptr<AnimatorBoolParameter>;
  // Null until `OnCreated` has added the parameters. The setters use them without a check, so no
  // pose may be set before that.
  Pose isSleeping, wantToilet, isSittingInToilet, isHappy, isSittingAtTheTable, isEatingAtTheTable, isBrowsing,
      isSunbedLaying, hasBoxes, isWalkingWithCan, isWaving, isYogaSitting, isDancing, isFishing, isSpectating,
      isTakingSPA;
};

}  // namespace game
