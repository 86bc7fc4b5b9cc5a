/*
 * Passes the calls on a handle to the state that its copies share, and steps the running states.
 * Setting up needs only a non-empty handle, while steering goes through `Steerable` and so skips
 * parts of sequences. `StartTween` enters a state in the list of `Tweens`; `Step` advances the
 * list and then drops those that have ended or become parts. The functions that take a target
 * search the same list.
 */
#include "engine/tween/Tween.h"

#include "engine/App.h"
#include "engine/tween/TweenState.h"

namespace engine {

namespace {

/// The state behind a handle, if it may be steered from outside.
std::shared_ptr<TweenState> Steerable(const Tween& tween) {
  // The returned pointer is a copy, which keeps the state alive while it is steered, even if a
  // callback empties this handle.
  return tween.State() && !tween.State()->IsPart() ? tween.State() : nullptr;
}

}  // namespace

Tween& Tween::With(Ease ease) {
  if (_state) _state->ease = ease;
  return *this;
}

Tween& Tween::With(Curve curve) {
  if (_state) _state->curve = std::move(curve);
  return *this;
}

Tween& Tween::Delay(float seconds) {
  if (_state) _state->delay = std::max(seconds, 0.0f);
  return *this;
}

Tween& Tween::Loop(int times, LoopMode mode) {
  if (!_state) return *this;
  _state->loops = times;
  _state->loopMode = mode;
  return *this;
}

Tween& Tween::IgnoreTimeScale() {
  if (_state) _state->ignoresTimeScale = true;
  return *this;
}

Tween& Tween::Link(const Mortal& owner) {
  if (_state) _state->SetOwner(owner);
  return *this;
}

Tween& Tween::Target(const Mortal& target) {
  if (_state) _state->SetTarget(target);
  return *this;
}

Tween& Tween::OnStart(std::function<void()> call) {
  if (_state) _state->onStart = std::move(call);
  return *this;
}

Tween& Tween::OnUpdate(std::function<void()> call) {
  if (_state) _state->onUpdate = std::move(call);
  return *this;
}

Tween& Tween::OnComplete(std::function<void()> call) {
  if (_state) _state->onComplete = std::move(call);
  return *this;
}

Tween& Tween::From() {
  // Sequences, shakes and repeated calls stay as they are, because they keep the base `TurnRound`,
  // which does nothing.
  if (_state) _state->TurnRound();
  return *this;
}

void Tween::Complete() const {
  if (const auto state = Steerable(*this)) state->Complete();
}

void Tween::Kill() const {
  if (const auto state = Steerable(*this)) state->Kill();
}

void Tween::Pause() const {
  if (const auto state = Steerable(*this)) state->SetPaused(true);
}

void Tween::Resume() const {
  if (const auto state = Steerable(*this)) state->SetPaused(false);
}

void Tween::Restart() const {
  const auto state = Steerable(*this);
  if (!state) return;
  state->Restart();
  // The list may have dropped it after its end; if it is still there, `isStepped` prevents a
  // second entry.
  App::Get().tweens.Start(state);
}

bool Tween::IsAlive() const { return _state && _state->IsAlive(); }
bool Tween::IsPlaying() const { return _state && _state->IsPlaying(); }
float Tween::Length() const { return _state ? static_cast<float>(_state->Length()) : 0; }

Tween StartTween(std::shared_ptr<TweenState> state) {
  App::Get().tweens.Start(state);
  return Tween(std::move(state));
}

void Tweens::Start(std::shared_ptr<TweenState> tween) {
  tween->startFrame = App::Get().time.frame;
  if (!std::exchange(tween->isStepped, true)) _running.push_back(std::move(tween));
}

void Tweens::Step(float delta, float unscaledDelta) {
  const std::int64_t frame = App::Get().time.frame;
  const std::size_t count = _running.size();  // those that begin meanwhile come next frame
  for (std::size_t i = 0; i < count; ++i) {
    // A copy, because a callback may start a tween and so reallocate the list.
    const auto tween = _running[i];
    if (tween->IsPart() || tween->IsPaused()) continue;
    const bool isNew = tween->startFrame == frame;
    tween->RunBy(isNew ? 0 : tween->ignoresTimeScale ? unscaledDelta : delta);
  }
  std::erase_if(_running, [](const auto& tween) {
    // Clears the mark of those that leave, so that `Start` can enter them again after a restart.
    tween->isStepped = !tween->IsPart() && tween->IsAlive();
    return !tween->isStepped;
  });
}

void KillTweensOf(const Mortal& target) {
  for (const auto& tween : App::Get().tweens._running) {
    // `Kill` only sets a flag and makes no call, so the list can't change during this loop; `Step`
    // removes the tween later.
    if (!tween->IsPart() && tween->IsTargeting(target)) tween->Kill();
  }
}

void CompleteTweensOf(const Mortal& target) {
  const auto running = App::Get().tweens._running;  // completions may start new ones
  for (const auto& tween : running) {
    if (!tween->IsPart() && tween->IsTargeting(target)) tween->Complete();
  }
}

bool IsTweened(const Mortal& target) {
  // `Moves` also asks the parts of a sequence, whereas the two functions above look only at the
  // sequence's own target.
  return std::ranges::any_of(App::Get().tweens._running,
                             [&](const auto& tween) { return !tween->IsPart() && tween->Moves(target); });
}

}  // namespace engine
