/*
 * Keeps the handlers in an immutable list that is replaced on each change. `Subscribe` and a
 * subscription's `Dispose` copy the list, alter the copy and swap it in, while `Notify` walks the
 * list it took at its start. Trigger and running calls share the state; subscriptions refer to it
 * weakly and so may outlive it.
 */
#include "core/ReactiveTrigger.h"

namespace game {

namespace {
using Handlers = std::vector<std::shared_ptr<engine::Handler<>>>;
}

struct ReactiveTrigger::State {
  std::shared_ptr<const Handlers> handlers =
      std::make_shared<Handlers>();  // replaced, never changed in place: `Notify` may be iterating over it
  bool isDisposed = false;
  // a subscription was disposed after the trigger: from then on `Notify` does nothing instead of throwing
  bool isSilent = false;
};

class ReactiveTrigger::Subscription : public IDisposable {
 public:
  Subscription(const std::shared_ptr<State>& state, std::shared_ptr<engine::Handler<>> handler)
      : _state(state), _handler(std::move(handler)) {}

  void Dispose() override {
    const auto handler = std::exchange(_handler, nullptr);
    const auto state = _state.lock();
    if (!handler || !state) return;
    // The list is already empty here, so all that is left is to silence later calls of `Notify`.
    if (state->isDisposed) {
      state->isSilent = true;
      return;
    }
    auto changed = *state->handlers;
    // Compares pointers, so of two subscriptions with the same handler only this one goes. A
    // `Notify` that is already running still calls it.
    std::erase(changed, handler);
    state->handlers = std::make_shared<const Handlers>(std::move(changed));
  }

 private:
  std::weak_ptr<State> _state;
  std::shared_ptr<engine::Handler<>> _handler;
};

ReactiveTrigger::ReactiveTrigger() : _state(std::make_shared<State>()) {}

ReactiveTrigger::~ReactiveTrigger() { Dispose(); }

void ReactiveTrigger::Notify() {
  // Keeps the state alive if a handler destroys the trigger.
  const auto state = _state;
  // Must come before the next check, since a silent trigger is also a disposed one.
  if (state->isSilent) return;
  if (state->isDisposed) throw ObjectDisposed("a trigger was raised after its end");
  const auto handlers = state->handlers;
  for (const auto& handler : *handlers) {
    if (!state->isDisposed) (*handler)();
  }
}

DisposablePtr ReactiveTrigger::Subscribe(engine::Handler<> handler) {
  if (_state->isDisposed) throw ObjectDisposed("a trigger was subscribed to after its end");
  auto kept = std::make_shared<engine::Handler<>>(std::move(handler));
  auto changed = *_state->handlers;
  changed.push_back(kept);
  _state->handlers = std::make_shared<const Handlers>(std::move(changed));
  return std::make_shared<Subscription>(_state, std::move(kept));
}

void ReactiveTrigger::Dispose() {
  _state->isDisposed = true;
  // A running `Notify` holds the old list and is stopped by the flag instead.
  _state->handlers = std::make_shared<Handlers>();
}

}  // namespace game
