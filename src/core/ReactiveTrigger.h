#pragma once

#include <stdexcept>

#include "core/Disposable.h"
#include "engine/base/Event.h"

namespace game {

/// Something was used after its end.
class ObjectDisposed : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};

/// The side of a ReactiveTrigger that others get.
class IReadOnlyReactiveTrigger {
 public:
  virtual ~IReadOnlyReactiveTrigger() = default;
  virtual DisposablePtr Subscribe(engine::Handler<> handler) = 0;
};

/// An event without arguments that keeps nothing. A notice reaches exactly who was subscribed when it began. Using it
/// after its end throws ObjectDisposed.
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
