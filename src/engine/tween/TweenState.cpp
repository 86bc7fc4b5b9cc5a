/*
 * Takes a tween through delay, start, cycles and end. `Run` stores the time, lets `Start` read the
 * start values, turns the time into a cycle and a time within it with `At`, and hands these to
 * `Show`, which subclasses define. `Complete` and `Settle` jump to the end, with and without
 * calls, and `Rewind` goes back to the start values. `_isEnded` is tested again after callbacks,
 * since they may kill the tween.
 */
#include "engine/tween/TweenState.h"

#include <limits>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {
/// Tolerance in seconds: rounding must not keep 30 steps of a sixtieth from completing half a second.
constexpr double kSlack = 1e-5;

const Node* NodeOf(const Mortal* object) {
  const auto* component = dynamic_cast<const Component*>(object);
  return component ? &component->GetNode() : dynamic_cast<const Node*>(object);
}

}  // namespace

void TweenState::RunTo(double time) {
  if (_isEnded) return;
  // Exceptions from a getter, a setter or `onUpdate` end the tween; those from `onStart` and
  // `onComplete` are caught in `Call` and don't.
  try {
    Run(time);
  } catch (const std::exception& error) {
    LogFault(error);
    Kill();
  }
}

void TweenState::Run(double time) {
  if (_ownerNode && _ownerNode->IsDestroyed()) return Kill();  // a destroyed node still exists until the frame ends
  _time = time;
  if (time < delay - kSlack || !Start(false)) return;
  const Moment moment = At(time);
  Show(moment.cycle, moment.time);
  if (_isEnded) return;
  if (onUpdate) onUpdate();
  if (_isEnded || !moment.isLast) return;
  // Set before the call, so that a `Restart` inside `onComplete` isn't undone afterwards.
  _isEnded = true;
  Call(onComplete);
}

bool TweenState::Start(bool isSilent) {
  if (_target.IsDestroyed()) Kill();
  if (_isEnded) return false;
  // Happens once: `Rewind` keeps `_knowsStart`, so later runs begin with the same values.
  if (!_knowsStart) Begin();
  _knowsStart = true;
  if (!std::exchange(_isStarted, true) && !isSilent) Call(onStart);
  return !_isEnded;
}

TweenState::Moment TweenState::At(double time) const {
  const double own = std::max(time - delay, 0.0);
  const double length = CycleLength();
  const bool isEndless = loops < 0;
  // Three loops of 0.5 seconds end at 1.5 as cycle 2 with time 0.5, so the end value is shown, not
  // the start of a cycle 3.
  if (!isEndless && own >= length * loops - kSlack) return {std::max(loops, 1) - 1, length, true};
  if (length <= 0) return {0, 0, false};
  // With a length of 0.5, a time of 0.499995 already counts as cycle 1; the time within it,
  // slightly below 0, is raised to 0.
  const int cycle = static_cast<int>((own + kSlack) / length);
  return {cycle, std::max(own - cycle * length, 0.0), false};
}

void TweenState::Complete() {
  if (_isEnded) return;
  try {
    if (!Start(false)) return;
    SettleParts();
    // Set early, so that a `Complete` from within `onUpdate` returns at once instead of recursing.
    _isEnded = true;
    if (onUpdate) onUpdate();
  } catch (const std::exception& error) {
    LogFault(error);
  }
  _isEnded = true;
  Call(onComplete);
}

void TweenState::Settle() {
  // Reads the start values even though it jumps to the end, so that the sequence can still rewind
  // this part.
  if (_isEnded || !Start(true)) return;
  SettleParts();
  _isEnded = true;
}

void TweenState::SettleParts() { Show(std::max(loops, 1) - 1, CycleLength()); }

void TweenState::Rewind() {
  if (_isOrphan || _target.IsDestroyed()) return;
  if (_knowsStart) RewindParts();
  _time = 0;
  _isStarted = _isPaused = _isEnded = false;
}

void TweenState::Restart() {
  try {
    Rewind();
  } catch (const std::exception& error) {
    LogFault(error);
    Kill();
  }
}

void TweenState::ShowAgain(double time) {
  if (!_knowsStart || _isOrphan || _target.IsDestroyed()) return;
  const Moment moment = At(time);
  ShowPartsAgain(moment.cycle, moment.time);
}

void TweenState::SetOwner(const Mortal& owner) {
  BindTo(owner);
  _ownerNode = NodeOf(&owner);
  if (_target.Id() == 0) _target = owner;
}

void TweenState::OnOwnerGone() {
  // Stays set for good, so `Rewind`, and with it `Restart`, can't revive the tween.
  _isOrphan = true;
  Kill();
}

bool TweenState::IsAlive() const {
  if (_isEnded || !_isPart) return !_isEnded;
  const auto sequence = _sequence.lock();
  return sequence && sequence->IsAlive();
}

bool TweenState::IsPlaying() const {
  if (_isPaused || !IsAlive()) return false;
  const auto sequence = _sequence.lock();
  return !sequence || sequence->IsPlaying();
}

double TweenState::Length() const {
  return loops < 0 ? std::numeric_limits<double>::infinity() : delay + CycleLength() * std::max(loops, 1);
}

void TweenState::Call(std::function<void()> call) const {  // by value: the call may replace the member that held it
  if (!call) return;
  try {
    call();
  } catch (const std::exception& error) {
    LogFault(error);
  }
}

void TweenState::LogFault(const std::exception& error) const {
  const Node* node = NodeOf(_target.Get());
  LogError("A tween of '{}' failed: {}", node ? node->Path() : "", error.what());
}

void ValueTween::Show(int cycle, double time) {
  float share = _length > 0 ? static_cast<float>(time / _length) : 1;
  // Turned round before the easing, so that the way back retraces the way out: 0.25 becomes 0.75.
  if (IsBackward(cycle)) share = 1 - share;
  share = curve.IsEmpty() ? Apply(ease, share) : curve.At(share);
  // With Continue, cycle 2 at a share of 0.5 gives 2.5, so a change from 0 to 10 has reached 25.
  ShowShare(loopMode == LoopMode::Continue ? static_cast<float>(cycle) + share : share);
}

}  // namespace engine
