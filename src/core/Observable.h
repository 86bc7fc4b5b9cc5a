#pragma once

#include "engine/base/Event.h"

namespace game {

/// A value that calls its handlers when it changes. Setting an equal value is no change.
template <class T>
class Observable {
 public:
  explicit Observable(T value = {}) : _value(std::move(value)) {}
  virtual ~Observable() = default;

  const T& Value() const { return _value; }
  void SetValue(T value) {
    if (value == _value) return;
    _value = std::move(value);
    OnChangeValue(_value);
  }

  /// Calls the handler at once with the current value, then on each change.
  void AddOnChange(engine::Handler<const T&> handler) {
    _onChange.Add(handler);
    handler(_value);
  }
  void RemoveOnChange(const engine::Handler<const T&>& handler) { _onChange.Remove(handler); }
  /// Drops all handlers; the value stays.
  virtual void Dispose() { _onChange.Clear(); }

 protected:
  virtual void OnChangeValue(const T& value) { _onChange.Raise(value); }

 private:
  T _value;
  engine::Event<const T&> _onChange;
};

}  // namespace game
