#pragma once

#include "core/ReactiveChain.h"

namespace game {

/// A ReactiveProperty as others see it: they may read it and listen, but not change it.
template <class T>
class IReadOnlyReactiveProperty {
 public:
  virtual ~IReadOnlyReactiveProperty() = default;
  virtual const T& Value() const = 0;
  /// Calls the handler at once with the current value, then with each different one.
  virtual DisposablePtr Subscribe(engine::Handler<T> handler) = 0;
  /// Calls the handler only with each different value.
  virtual DisposablePtr SubscribeWithSkip(engine::Handler<T> handler) = 0;
};

/// A value that calls its subscribers when it changes. Setting an equal value is no change.
template <class T>
class ReactiveProperty : public IReadOnlyReactiveProperty<T>, public IDisposable {
 public:
  ReactiveProperty() = default;
  explicit ReactiveProperty(T value) : _value(std::move(value)) {}

  const T& Value() const override { return _value; }
  void SetValue(T value) {
    if (_value == value) return;
    _value = value;
    _chain.Deliver(std::move(value));
  }

  DisposablePtr Subscribe(engine::Handler<T> handler) override {
    if (!_chain.IsDisposed()) handler(T(_value));
    return _chain.Subscribe(std::move(handler));
  }
  DisposablePtr SubscribeWithSkip(engine::Handler<T> handler) override { return _chain.Subscribe(std::move(handler)); }

  void Dispose() override { _chain.Dispose(); }

 private:
  T _value{};
  ReactiveChain<T> _chain;
};

}  // namespace game
