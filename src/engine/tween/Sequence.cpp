/*
 * Plays tween states along one time line, running a part to the sequence's time minus the part's
 * own starting time. `Take` marks a tween as part of the sequence, which then alone controls it;
 * calls become parts of no length. Forward cycles run the parts and make their calls, while
 * backward ones only show earlier values. Parts are rewound last first, so that where several
 * change the same value, the earliest start value is what remains.
 */
#include <ranges>

#include "engine/tween/TweenState.h"

namespace engine {

namespace {

// Has no length, so the first run at or after its time ends it and makes the call as `onComplete`.
// `Settle` skips `onComplete`, so completing the sequence doesn't make the call.
class CallState : public TweenState {
 public:
  explicit CallState(std::function<void()> call) { onComplete = std::move(call); }

 protected:
  double CycleLength() const override { return 0; }
  void Show(int, double) override {}
};

}  // namespace

class SequenceState : public TweenState {
 public:
  void Put(double at, std::shared_ptr<TweenState> state) {
    if (_isRunning) at = std::max(at, _position);
    // Goes behind parts with the same time, so that they run in the order in which they were
    // added.
    const auto next = std::ranges::upper_bound(_parts, at, {}, &Part::at);
    _parts.insert(next, {at, std::move(state)});
  }
  void Append(std::shared_ptr<TweenState> state) {
    _lastAppended = CycleLength();
    Put(_lastAppended, std::move(state));
  }
  void Join(std::shared_ptr<TweenState> state) { Put(_lastAppended, std::move(state)); }
  // Adds no part, only length: after 0.5 seconds of parts, an interval of 0.25 makes 0.75, where
  // the next `Append` begins.
  void AppendInterval(double seconds) { _minimumLength = CycleLength() + seconds; }

  bool Moves(const Mortal& target) const override {
    if (IsTargeting(target)) return true;
    return IsAlive() && std::ranges::any_of(_parts, [&](const Part& part) { return part.state->Moves(target); });
  }
  double CycleLength() const override {
    double length = _minimumLength;
    for (const Part& part : _parts) length = std::max(length, part.at + part.state->Length());
    return length;
  }

 protected:
  void Show(int cycle, double time) override {
    _isRunning = true;
    // One long step can pass the end of several cycles; they are finished one by one, so that no
    // call of a forward cycle is lost.
    while (_cycle < cycle) {
      RunCycle(CycleLength());
      ++_cycle;
      if (!IsBackward(_cycle)) RewindAll();
    }
    RunCycle(time);
  }

  void SettleParts() override {
    // With YoYo and 2 loops the last cycle, number 1, runs backward, so the end values are the
    // start values.
    if (loops > 0 && IsBackward(loops - 1)) return RewindAll();
    for (std::size_t i = 0; i < _parts.size(); ++i) _parts[i].state->Settle();
  }

  void RewindParts() override {
    RewindAll();
    _cycle = 0;
    _position = 0;
    _isRunning = false;
  }

  void ShowPartsAgain(int cycle, double time) override {
    const double at = IsBackward(cycle) ? CycleLength() - time : time;
    for (const Part& part : std::views::reverse(_parts)) part.state->ShowAgain(at - part.at);
  }

 private:
  struct Part {
    double at;
    std::shared_ptr<TweenState> state;
  };

  void RunCycle(double time) {
    if (IsBackward(_cycle)) return ShowPartsAgain(_cycle, time);
    _position = time;
    for (std::size_t i = 0; i < _parts.size() && IsAlive(); ++i) {  // a call may add parts
      // A copy, since a call that adds a part may move the list while this one runs. Parts that
      // have ended ignore `RunTo`.
      const Part part = _parts[i];
      if (part.at <= time + 1e-5) part.state->RunTo(time - part.at);
    }
  }

  void RewindAll() {
    for (const Part& part : std::views::reverse(_parts)) part.state->Rewind();
  }

  std::vector<Part> _parts;  // in order of time
  double _minimumLength = 0;
  double _lastAppended = 0;
  double _position = 0;
  int _cycle = 0;
  bool _isRunning = false;
};

namespace {

SequenceState& Parts(const Sequence& sequence) { return static_cast<SequenceState&>(*sequence.State()); }

std::shared_ptr<TweenState> Take(const Sequence& sequence, const Tween& tween) {
  tween.State()->PutInto(sequence.State());
  return tween.State();
}

}  // namespace

Sequence::Sequence() : Tween(StartTween(std::make_shared<SequenceState>())) {}

Sequence& Sequence::Append(const Tween& tween) {
  if (tween.State()) Parts(*this).Append(Take(*this, tween));
  return *this;
}

Sequence& Sequence::Join(const Tween& tween) {
  if (tween.State()) Parts(*this).Join(Take(*this, tween));
  return *this;
}

Sequence& Sequence::Insert(float time, const Tween& tween) {
  if (tween.State()) Parts(*this).Put(time, Take(*this, tween));
  return *this;
}

Sequence& Sequence::AppendInterval(float seconds) {
  Parts(*this).AppendInterval(seconds);
  return *this;
}

Sequence& Sequence::AppendCall(std::function<void()> call) {
  // Needs no `PutInto`: this state has no handle and isn't in the list of `Tweens`.
  Parts(*this).Append(std::make_shared<CallState>(std::move(call)));
  return *this;
}

Sequence& Sequence::InsertCall(float time, std::function<void()> call) {
  Parts(*this).Put(time, std::make_shared<CallState>(std::move(call)));
  return *this;
}

}  // namespace engine
