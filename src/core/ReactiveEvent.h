#pragma once

#include <tuple>

#include "core/ReactiveChain.h"

namespace game {

/// A ReactiveEvent as others see it: they may listen, but only its owner can raise or dispose it.
template <class... Args>
class IReadOnlyReactiveEvent {
 public:
  using Handler = engine::Handler<Args...>;

  virtual ~IReadOnlyReactiveEvent() = default;
  /// Calls the handler at once with the last value (the initial one if none was sent yet), then with each new one.
  virtual DisposablePtr Subscribe(Handler handler) = 0;
  /// Calls the handler only with each new value.
  virtual DisposablePtr SubscribeWithSkip(Handler handler) = 0;
  /// Calls the handler only once, with the next value.
  virtual DisposablePtr SubscribeOnceWithSkip(Handler handler) = 0;
};

/// An event that keeps the last value it carried. Equal values are delivered again. After `Dispose` it calls nobody,
/// and using it is no error.
template <class... Args>
class ReactiveEvent : public IReadOnlyReactiveEvent<Args...>, public IDisposable {
 public:
  using Entry = std::tuple<Args...>;
  using typename IReadOnlyReactiveEvent<Args...>::Handler;

  ReactiveEvent() = default;
  explicit ReactiveEvent(Args... init) : _value(std::move(init)...) {}

  void Notify(Args... args) {
    _value = Entry(args...);
    _chain.Deliver(std::move(args)...);
  }

  DisposablePtr Subscribe(Handler handler) override {
    if (!_chain.IsDisposed()) std::apply(handler, Entry(_value));
    return _chain.Subscribe(std::move(handler));
  }
  DisposablePtr SubscribeWithSkip(Handler handler) override { return _chain.Subscribe(std::move(handler)); }
  DisposablePtr SubscribeOnceWithSkip(Handler handler) override { return _chain.Subscribe(std::move(handler), true); }
  /// As `Subscribe`, with all arguments in one tuple.
  DisposablePtr Subscripe(std::function<void(const Entry&)> handler) requires(sizeof...(Args) > 1) {
    return Subscribe([handler = std::move(handler)](Args... args) { handler(Entry(std::move(args)...)); });
  }

  void Dispose() override { _chain.Dispose(); }

 private:
  Entry _value{};
  ReactiveChain<Args...> _chain;
};

}  // namespace game
