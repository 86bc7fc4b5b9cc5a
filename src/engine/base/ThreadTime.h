#pragma once

namespace engine {

/// Seconds on a clock that stops while this thread waits for a free processor, so a busy machine measures like an idle
/// one. Waiting for other threads of the program counts. Only differences mean anything.
double ThreadSeconds();

/// Measures one piece of work after another by `ThreadSeconds`, leaving out the time that measuring takes.
class ThreadStopwatch {
 public:
  ThreadStopwatch() { Lap(); }
  /// The seconds since the last call.
  double Lap();

 private:
  double _start = 0, _inLine = 0;
};

}  // namespace engine
