#pragma once

#include <memory>
#include <vector>

#include "core/AnimatorParameter.h"
#include "engine/data/Fields.h"

namespace engine {
class ModelView;
}
namespace game {
class HotelScene;

class IsItemOnScreenChecker;

/// Animates somebody who walks, and rests while he is far from the screen. Subclasses add their own parameters at
/// creation.
class BaseMovementAnimator : public engine::Component {
 public:
  engine::Ref<engine::Animator> animator;
  bool disableOffScreen = true;

  static void Describe(engine::Fields<BaseMovementAnimator>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  void Initialize(HotelScene& hotel);
  /// 1 is the pace of a full walk.
  void Move(float speed) { _speed->SetValue(speed); }
  /// Drives another animator from now on, which takes over all current values.
  virtual void UpdateAnimator(engine::Animator* newAnimator);
  virtual void Checker_OnVisibleStateChanged(bool isVisible);

 protected:
  template <class Parameter>
  std::shared_ptr<Parameter> AddParameter(const char* name) {
    auto parameter = std::make_shared<Parameter>(name, animator.Get());
    _parameters.push_back(parameter);
    return parameter;
  }

 private:
  void CheckNow();

  engine::Ref<IsItemOnScreenChecker> _checker;
  std::vector<std::shared_ptr<IAnimatorParameter>> _parameters;
  std::shared_ptr<AnimatorFloatParameter> _speed;
  std::vector<engine::Ref<engine::ModelView>> _looks;
  engine::Ref<HotelScene> _hotel;
  float _currentCheckTime = 0;
};

}  // namespace game
