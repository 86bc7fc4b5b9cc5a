/*
 * Passes the character's states on to the animation as bool parameters. `OnCreated` makes the
 * parameters and the setters write to them, so no setter may be called before it. The setters are
 * independent: setting one state doesn't clear another.
 */
#pragma once

#include "player/BaseMovementAnimator.h"

namespace player {

/// What the player's character, or a vehicle under it, shows.
class PlayerAnimator : public BaseMovementAnimator {
 public:
  static void Describe(engine::Fields<PlayerAnimator>& fields) { fields.Inherit<BaseMovementAnimator>(); }
  void OnCreated() override {
    BaseMovementAnimator::OnCreated();
    _hasBoxes = AddParameter<core::AnimatorBoolParameter>("HasBoxes");
    _bugsCatching = AddParameter<core::AnimatorBoolParameter>("BugsCatching");
    _turkeyCatching = AddParameter<core::AnimatorBoolParameter>("TurkeyCatching");
    _elfCatching = AddParameter<core::AnimatorBoolParameter>("ElfCatching");
  }

  // Anything carried sets the "HasBoxes" parameter, whatever the item is.
  void SetHasSmthInHands(bool hasSmth) { _hasBoxes->SetValue(hasSmth); }
  void SetBugsCatching(bool isCatching) { _bugsCatching->SetValue(isCatching); }
  void SetTurkeyCatching(bool isCatching) { _turkeyCatching->SetValue(isCatching); }
  void SetElfCatching(bool isCatching) { _elfCatching->SetValue(isCatching); }

 private:
  // Null until `OnCreated` has run; the setters don't check.
  std::shared_ptr<core::AnimatorBoolParameter> _hasBoxes, _bugsCatching, _turkeyCatching, _elfCatching;
};

}  // namespace player
