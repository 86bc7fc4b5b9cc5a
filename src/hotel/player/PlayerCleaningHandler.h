#pragma once

#include "engine/assets/Assets.h"
#include "engine/physics/Physics.h"
#include "ui/SoundType.h"

namespace game {
class PlayerAnimator;

/// How the character cleans: how far it reaches, how quickly, and what is seen and heard meanwhile.
class PlayerCleaningHandler : public engine::Component {
 public:
  engine::Ref<engine::Collider> cleaningTriggerCollider;

  static void Describe(engine::Fields<PlayerCleaningHandler>& fields);
  void OnDisabled() override { Deinitiailize(); }

  void Initialize(PlayerAnimator* animator);
  void Deinitiailize();

  /// How many cleaning zones the character finishes per second.
  void SetCleaningSpeed(float speed) { _cleaningSpeed = speed; }
  float CleaningSpeed() const { return _cleaningSpeed; }
  void SetRadius(float radius);
  /// `None` brings back the usual sound.
  void SetSound(SoundType sound);
  SoundType CleaningSound() const { return _cleaningSound; }
  /// There is no effect until an ability sets one.
  void SetCleaningVfx(engine::PrefabRef effect) { _vfxLink = std::move(effect); }

  /// The character waves his duster from the first target until the last one is stopped. If there is an effect, each
  /// target gets a copy of it some frames later.
  void ApplyCleaningVfx(engine::Node& target);
  void StopCleaningVfx(engine::Node& target);

 private:
  struct Effect {
    engine::Ref<engine::Node> target;
    bool isComing = false;            // being loaded, or already there
    engine::Ref<engine::Node> shown;  // none while it loads
  };
  void ShowVfx(engine::Ref<engine::Node> target, engine::Node* made);

  void ShowWork();

  engine::Ref<PlayerAnimator> _animator;
  std::vector<Effect> _cleaningVfx;
  engine::PrefabRef _vfxLink;
  SoundType _cleaningSound = SoundType::cleaning_process;
  float _cleaningSpeed = 0;
};

}  // namespace game
