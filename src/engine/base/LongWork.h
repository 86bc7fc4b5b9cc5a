#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Logs work that made a frame long, while debug messages are on. Measures the time of its own thread from construction
/// to destruction, including its waits for other threads.
class LongWork {
 public:
  /// Logs nothing when the work took less than `shortest` milliseconds.
  explicit LongWork(std::string_view name, double shortest = 1);
  ~LongWork();
  LongWork(const LongWork&) = delete;
  LongWork& operator=(const LongWork&) = delete;

  /// More about the work, for the log line. Costs nothing while debug messages are off.
  template <class Describe>
  void Tell(const Describe& describe) {
    if (_isTimed) _details = describe();
  }

 private:
  std::string_view _name;
  std::string _details;
  double _shortest, _start = 0;
  bool _isTimed;
};

}  // namespace engine
