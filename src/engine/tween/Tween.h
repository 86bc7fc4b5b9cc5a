#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Mortal.h"
#include "engine/tween/Ease.h"

namespace engine {

class Node;

enum class LoopMode { Restart, YoYo, Continue };

class TweenState;

/// A change over time, or a call after a time. This is a handle: copies control the same tween, an empty one does
/// nothing.
///
/// - It starts in the tween phase of this frame at the earliest, and reads its start value once its delay is over.
/// - `Complete` sets the end values and makes the tween's own calls, but none of those inside a sequence.
/// - `Kill` stops it where it is, without completion; so does the end of the object that it is linked to.
/// - The methods that set it up may be called until it starts. Without `With`, the ease is OutQuad, except for shakes.
/// - In a sequence, only the sequence controls it: its own `Complete`, `Kill`, `Pause` and so on do nothing.
/// - Only `Restart` revives a tween that has ended.
/// - A length of 0 completes in the next tween phase.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<TweenState> state) : _state(std::move(state)) {}

  Tween& With(Ease ease);
  Tween& With(Curve curve);
  Tween& Delay(float seconds);
  /// How often it runs; -1 means for ever.
  Tween& Loop(int times, LoopMode mode = LoopMode::Restart);
  Tween& IgnoreTimeScale();
  /// Ends the tween, without `OnComplete`, when this object is destroyed. The functions below already link their tween
  /// to the node that they are given.
  Tween& Link(const Mortal& owner);
  /// The object by which `KillTweensOf` finds the tween; unless set, the one that it is linked to.
  Tween& Target(const Mortal& target);
  Tween& OnStart(std::function<void()> call);
  Tween& OnUpdate(std::function<void()> call);
  Tween& OnComplete(std::function<void()> call);
  /// Jumps to the end value now, and later runs from there to the present value.
  Tween& From();

  void Complete() const;
  void Kill() const;
  void Pause() const;
  void Resume() const;
  void Restart() const;
  /// Running, waiting for its delay, or paused: not ended.
  bool IsAlive() const;
  bool IsPlaying() const;
  /// With delay and loops; infinite for endless ones.
  float Length() const;

  const std::shared_ptr<TweenState>& State() const { return _state; }

 private:
  std::shared_ptr<TweenState> _state;
};

/// Several tweens and calls on one time line. An empty one still completes. Parts added while it runs begin at their
/// time, or at once when that is past.
class Sequence : public Tween {
 public:
  Sequence();
  Sequence& Append(const Tween& tween);
  /// Starts with the tween that was appended last.
  Sequence& Join(const Tween& tween);
  Sequence& Insert(float time, const Tween& tween);
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCall(std::function<void()> call);
  Sequence& InsertCall(float time, std::function<void()> call);
};

// --- Makers ---

/// Changes any number: reads it at the start, and hands each new value to `set`.
Tween TweenFloat(std::function<float()> get, std::function<void(float)> set, float to, float seconds);
Tween TweenFloat(float from, float to, float seconds, std::function<void(float)> set);
Tween TweenVector(std::function<vec3()> get, std::function<void(vec3)> set, vec3 to, float seconds);

Tween MoveTo(Node& node, vec3 worldPosition, float seconds);
Tween MoveLocalTo(Node& node, vec3 localPosition, float seconds);
/// One axis alone (0 x, 1 y, 2 z), so that other tweens may move the other axes meanwhile.
Tween MoveLocalAxisTo(Node& node, int axis, float value, float seconds);
Tween ScaleTo(Node& node, float scale, float seconds);
Tween ScaleTo(Node& node, vec3 scale, float seconds);
Tween ScaleAxisTo(Node& node, int axis, float scale, float seconds);
enum class TurnMode { Shortest, FullTurn, AddWorld, AddLocal };
Tween TurnTo(Node& node, vec3 angles, float seconds, TurnMode mode = TurnMode::Shortest);
/// Shakes with decreasing strength; `strength` is a distance for the position, and a share of the size for the scale.
Tween ShakePosition(Node& node, float seconds, float strength, int vibrato = 10);
Tween ShakeScale(Node& node, float seconds, float strength, int vibrato = 10);

/// Calls after some game seconds (never inside this call); dies silently with its owner.
Tween CallAfter(const Mortal& owner, float seconds, std::function<void()> call);
Tween CallEvery(const Mortal& owner, float seconds, std::function<void()> call);

/// These leave alone any tween that sits in a sequence with another target.
void KillTweensOf(const Mortal& target);
void CompleteTweensOf(const Mortal& target);
/// Also true while a sequence moves it, or is going to.
bool IsTweened(const Mortal& target);

/// All running tweens, stepped once a frame.
class Tweens {
 public:
  /// Steps the tween from the next tween phase on; also one that restarts after its end.
  void Start(std::shared_ptr<TweenState> tween);
  void Step(float delta, float unscaledDelta);

 private:
  friend void KillTweensOf(const Mortal&);
  friend void CompleteTweensOf(const Mortal&);
  friend bool IsTweened(const Mortal&);
  std::vector<std::shared_ptr<TweenState>> _running;
};

}  // namespace engine
