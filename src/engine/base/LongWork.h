#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Tells who listens to what is logged for debugging which work made a frame long. Measures the time of its own thread
/// from here to the end of its life, waiting included.
class LongWork {
 public:
  /// Says nothing when it took less than these milliseconds.
  explicit LongWork(std::string_view name, double shortest = 1);
  ~LongWork();
  LongWork(const LongWork&) = delete;
  LongWork& operator=(const LongWork&) = delete;

  /// More about the work, for the log line. Costs nothing while nobody listens.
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
