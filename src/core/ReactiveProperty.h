#pragma once

#include "core/ReactiveChain.h"

namespace game {

/// The side of a ReactiveProperty that others get.
template <class T>
class IReadOnlyReactiveProperty {
 public:
  virtual ~IReadOnlyReactiveProperty() = default;
  virtual const T& Value() const = 0;
  /// Calls the handler at once with the current value, then with each different one.
  virtual DisposablePtr Subscribe(engine::Handler<T> handler) = 0;
  /// Only with each different value.
  virtual DisposablePtr SubscribeWithSkip(engine::Handler<T> handler) = 0;
};

/// A value that tells of its changes; setting an equal one tells nobody.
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
