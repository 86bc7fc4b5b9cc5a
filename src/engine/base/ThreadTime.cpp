/*
 * Subtracts the time this thread queued for a processor, as Linux counts it, from the steady
 * clock. Where the count can't be read it is 0, and plain wall time remains.
 */
#include "engine/base/ThreadTime.h"

#include <fcntl.h>
#include <unistd.h>

#include <array>
#include <charconv>
#include <chrono>
#include <string_view>

namespace engine {

namespace {

/// The system's statistics on this thread: nanoseconds spent running, and waiting for a processor.
class Schedule {
 public:
  ~Schedule() {
    if (_file >= 0) close(_file);
  }

  /// 0 where the system keeps no statistics.
  double SecondsInLine() const {
    std::array<char, 64> buffer;
    const ssize_t size = pread(_file, buffer.data(), buffer.size(), 0);
    if (size <= 0) return 0;
    const std::string_view text(buffer.data(), static_cast<std::size_t>(size));
    std::uint64_t nanoseconds = 0;
    // Takes the second number: "5000000 2000000 7" gives 0.002 s.
    std::from_chars(text.data() + text.find(' ') + 1, text.data() + text.size(), nanoseconds);
    return static_cast<double>(nanoseconds) * 1e-9;
  }

 private:
  int _file = open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC);
};

double SecondsInLine() {
  // One per thread, since the path names the thread that opens it; reading at offset 0 then gives
  // fresh numbers without reopening.
  thread_local const Schedule schedule;
  return schedule.SecondsInLine();
}

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

}  // namespace

double ThreadSeconds() { return Now() - SecondsInLine(); }

double ThreadStopwatch::Lap() {
  const double end = Now(), inLine = SecondsInLine();
  const double passed = (end - _start) - (inLine - _inLine);
  _inLine = inLine;
  // Read again, so that the time spent reading the statistics isn't counted in the next lap.
  _start = Now();
  return passed;
}

}  // namespace engine
