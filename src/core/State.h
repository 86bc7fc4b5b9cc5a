#pragma once

#include "engine/base/Event.h"

namespace game {

/// Holds one value of an enumeration and tells of its changes. Starts at the value with number 0.
template <class T>
class State {
 public:
  T CurrentState() const { return _currentState; }
  /// Equal to the current one: nothing happens. The handlers see the new state already.
  void SetState(T newState) {
    if (newState == _currentState) return;
    const T oldState = std::exchange(_currentState, newState);
    OnChangeState.Raise(oldState, newState);
  }

  engine::Event<T, T> OnChangeState;  // old, new

 private:
  T _currentState{};
};

}  // namespace game
