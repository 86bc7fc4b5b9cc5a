/*
 * Wraps an engine timer in a disposable handle; both overloads end in the one that takes a time
 * span.
 */
#include "core/ReactiveExtensions.h"

#include "engine/App.h"
#include "engine/tween/Tween.h"

namespace game {

namespace {

class PendingCall : public IDisposable {
 public:
  explicit PendingCall(engine::Tween call) : _call(std::move(call)) {}
  void Dispose() override { _call.Kill(); }

 private:
  engine::Tween _call;
};

}  // namespace

DisposablePtr DelayedCall(std::function<void()> action, float delaySec) {
  return DelayedCall(std::move(action), engine::TimeSpan::FromSeconds(delaySec));
}

DisposablePtr DelayedCall(std::function<void()> action, engine::TimeSpan delay) {
  // A negative delay counts as none. The action has finished before the caller gets the null
  // result, so a handle must be checked before it is disposed.
  if (delay.ticks <= 0) {
    action();
    return nullptr;
  }
  const auto seconds = static_cast<float>(delay.TotalSeconds());
  return std::make_shared<PendingCall>(engine::CallAfter(engine::App::Get(), seconds, std::move(action)));
}

}  // namespace game
