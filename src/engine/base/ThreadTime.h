#pragma once

namespace engine {

/// Seconds of the life of this thread: those in which it worked, and those in which it waited for others of this
/// program. Not those in which other programs had its processor, so a busy machine measures like an idle one.
double ThreadSeconds();

/// Measures by `ThreadSeconds` one piece of work after another, without the time that it needs itself.
class ThreadStopwatch {
 public:
  ThreadStopwatch() { Lap(); }
  /// The seconds since the last call.
  double Lap();

 private:
  double _start = 0, _inLine = 0;
};

}  // namespace engine
