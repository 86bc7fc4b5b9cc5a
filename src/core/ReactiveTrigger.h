#pragma once

#include <stdexcept>

#include "core/Disposable.h"
#include "engine/base/Event.h"

namespace game {

/// Thrown when something is used after `Dispose`.
class ObjectDisposed : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};

/// A ReactiveTrigger as others see it: they may listen, but not raise it.
class IReadOnlyReactiveTrigger {
 public:
  virtual ~IReadOnlyReactiveTrigger() = default;
  virtual DisposablePtr Subscribe(engine::Handler<> handler) = 0;
};

/// An event without arguments. `Notify` calls the handlers that were subscribed when it began; disposing the trigger
/// meanwhile stops it. Using the trigger after `Dispose` throws ObjectDisposed; but once one of its subscriptions has
/// been disposed after it, `Notify` does nothing.
class ReactiveTrigger : public IReadOnlyReactiveTrigger, public IDisposable {
 public:
  ReactiveTrigger();
  ~ReactiveTrigger() override;

  void Notify();
  DisposablePtr Subscribe(engine::Handler<> handler) override;
  void Dispose() override;

 private:
  struct State;
  class Subscription;
  std::shared_ptr<State> _state;
};

}  // namespace game
