#pragma once

#include <type_traits>

#include "core/Observable.h"
#include "engine/anim/Animator.h"

namespace game {

/// An animator parameter of any type, so that a character can treat all of its parameters alike.
class IAnimatorParameter {
 public:
  virtual ~IAnimatorParameter() = default;
  /// Writes the value again, if the animator is on.
  virtual void Apply() = 0;
  virtual void Dispose() = 0;
  /// The new animator gets the value with the next `Apply` or change.
  virtual void ChangeAnimator(engine::Animator* animator) = 0;
};

/// A value that is written to an animator whenever it changes, but only while the animator is on.
template <class T>
class AnimatorParameter : public Observable<T>, public IAnimatorParameter {
 public:
  AnimatorParameter(std::string_view name, engine::Animator* animator) : _id(name), _animator(animator) {
    if (IsAnimatorOn()) _written = Read();
  }

  void Apply() override {
    if (!IsAnimatorOn()) return;
    if constexpr (std::is_same_v<T, bool>) {
      _animator->SetBool(_id, _written);
    } else if constexpr (std::is_same_v<T, int>) {
      _animator->SetInt(_id, _written);
    } else {
      _animator->SetFloat(_id, _written);
    }
  }
  void Dispose() override { Observable<T>::Dispose(); }
  void ChangeAnimator(engine::Animator* animator) override { _animator = animator; }

 protected:
  void OnChangeValue(const T& value) override {
    _written = value;
    Apply();
    Observable<T>::OnChangeValue(value);
  }

 private:
  bool IsAnimatorOn() const { return _animator && _animator->IsActive(); }
  T Read() const {
    if constexpr (std::is_same_v<T, bool>) {
      return _animator->GetBool(_id);
    } else if constexpr (std::is_same_v<T, int>) {
      return _animator->GetInt(_id);
    } else {
      return _animator->GetFloat(_id);
    }
  }

  engine::ParameterId _id;
  engine::Ref<engine::Animator> _animator;
  T _written{};
};

using AnimatorBoolParameter = AnimatorParameter<bool>;
using AnimatorIntParameter = AnimatorParameter<int>;
using AnimatorFloatParameter = AnimatorParameter<float>;

}  // namespace game
