/*
 * Turns what the player's character is doing into bool parameters of its animator. OnCreated
 * registers them and each setter writes one of them, so the same parameter can be set again and
 * again without side effects on the others.
 */
#pragma once

#include "hotel/player/BaseMovementAnimator.h"

namespace game {

/// Animates the player's character, or a vehicle under it.
class PlayerAnimator : public BaseMovementAnimator {
 public:
  static void Describe(engine::Fields<PlayerAnimator>& fields) { fields.Inherit<BaseMovementAnimator>(); }
  void OnCreated() override {
    BaseMovementAnimator::OnCreated();
    _hasBoxes = AddParameter<AnimatorBoolParameter>("HasBoxes");
    _bugsCatching = AddParameter<AnimatorBoolParameter>("BugsCatching");
    _turkeyCatching = AddParameter<AnimatorBoolParameter>("TurkeyCatching");
    _elfCatching = AddParameter<AnimatorBoolParameter>("ElfCatching");
    _isCleaning = AddParameter<AnimatorBoolParameter>("IsCleaning");
  }

  void SetHasSmthInHands(bool hasSmth) { _hasBoxes->SetValue(hasSmth); }
  void SetBugsCatching(bool isCatching) { _bugsCatching->SetValue(isCatching); }
  void SetTurkeyCatching(bool isCatching) { _turkeyCatching->SetValue(isCatching); }
  void SetElfCatching(bool isCatching) { _elfCatching->SetValue(isCatching); }
  void SetIsCleaning(bool isCleaning) { _isCleaning->SetValue(isCleaning); }

 private:
  // Null until OnCreated fills them. The setters dereference them unchecked, so none may be called
  // before that.
  std::shared_ptr<AnimatorBoolParameter> _hasBoxes, _bugsCatching, _turkeyCatching, _elfCatching, _isCleaning;
};

}  // namespace game
