#pragma once

#include "engine/base/Event.h"

namespace game {

/// Holds one value of an enumeration and raises an event when it changes. Starts at the value with number 0.
template <class T>
class State {
 public:
  T CurrentState() const { return _currentState; }
  /// Setting the current state again does nothing. When the handlers run, the new state is already set.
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
