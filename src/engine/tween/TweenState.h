#pragma once

#include <algorithm>
#include <functional>
#include <memory>

#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"

namespace engine {

/// What a tween does and how far it is. Times count from its start, its delay included.
class TweenState : public LifeBound {
 public:
  Ease ease = Ease::OutQuad;
  Curve curve;
  float delay = 0;
  int loops = 1;
  LoopMode loopMode = LoopMode::Restart;
  bool ignoresTimeScale = false;
  std::function<void()> onStart, onUpdate, onComplete;

  /// Moves it to this time, and makes the calls that are due on the way.
  void RunTo(double time);
  void RunBy(double delta) { RunTo(_time + delta); }
  void Complete();
  void Kill() { _isEnded = true; }
  /// Sets the end values without any call: for parts of a completed sequence.
  void Settle();
  /// Sets the start values, if they are known, and forgets that it ran.
  void Rewind();
  void Restart();
  /// Shows the values of an earlier time; calls nothing.
  void ShowAgain(double time);

  void SetOwner(const Mortal& owner);
  void SetTarget(const Mortal& target) { _target = target; }
  bool IsTargeting(const Mortal& target) const { return !_isEnded && _target.Id() == target.Id(); }
  virtual bool Moves(const Mortal& target) const { return IsTargeting(target); }

  void PutInto(const std::shared_ptr<TweenState>& sequence) {
    _sequence = sequence;
    _isPart = true;
  }
  bool IsPart() const { return _isPart; }
  bool IsAlive() const;
  bool IsPlaying() const;
  void SetPaused(bool isPaused) { _isPaused = isPaused; }
  bool IsPaused() const { return _isPaused; }
  double Length() const;

  virtual void TurnRound() {}

  std::int64_t startFrame = 0;  // the frame in which it was started; a step in that frame takes no time
  bool isStepped = false;       // whether it is in the list of running ones

 protected:
  virtual double CycleLength() const = 0;
  /// Reads the start values.
  virtual void Begin() {}
  /// Shows the values of this time in a cycle. The tween ends at the length of its last cycle, not at the start of
  /// another.
  virtual void Show(int cycle, double time) = 0;
  virtual void SettleParts();
  virtual void RewindParts() { Show(0, 0); }
  virtual void ShowPartsAgain(int cycle, double time) { Show(cycle, time); }
  /// An exception from the call is only logged.
  void Call(std::function<void()> call) const;
  bool IsBackward(int cycle) const { return loopMode == LoopMode::YoYo && cycle % 2 == 1; }

 private:
  struct Moment {
    int cycle;
    double time;
    bool isLast;
  };

  void OnOwnerGone() override;
  /// False when the tween has ended, as it does when its target is gone.
  bool Start(bool isSilent);
  Moment At(double time) const;
  void Run(double time);
  void LogFault(const std::exception& error) const;

  std::weak_ptr<TweenState> _sequence;
  Ref<const Mortal> _target;
  Ref<const Node> _ownerNode;
  double _time = 0;
  bool _isPart = false;
  bool _isStarted = false;
  bool _knowsStart = false;
  bool _isPaused = false;
  bool _isEnded = false;
  bool _isOrphan = false;
};

/// A change of one value.
class ValueTween : public TweenState {
 public:
  explicit ValueTween(double seconds) : _length(std::max(seconds, 0.0)) {}

 protected:
  double CycleLength() const override { return _length; }
  void Show(int cycle, double time) override;
  void RewindParts() override { ShowShare(0); }
  /// `share` is the progress: 0 to 1, more with overshoot or `LoopMode::Continue`.
  virtual void ShowShare(float share) = 0;

 private:
  double _length;
};

template <class T>
class ValueTweenOf : public ValueTween {
 public:
  using Mix = T (*)(const T& from, const T& to, float share);

  ValueTweenOf(double seconds, std::function<T()> get, std::function<void(T)> set, T to, Mix mix)
      : ValueTween(seconds), _get(std::move(get)), _set(std::move(set)), _to(to), _mix(mix) {}

  void TurnRound() override {
    const T held = _get();
    _set(_to);
    _get = [value = _to] { return value; };
    _to = held;
  }

 protected:
  void Begin() override { _from = _get(); }
  void ShowShare(float share) override { _set(share == 1 ? _to : _mix(_from, _to, share)); }

 private:
  std::function<T()> _get;
  std::function<void(T)> _set;
  T _from{}, _to;
  Mix _mix;
};

/// Makes a tween run from the next tween phase on.
Tween StartTween(std::shared_ptr<TweenState> state);

}  // namespace engine
