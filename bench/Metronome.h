#pragma once

#include <pthread.h>

#include <atomic>
#include <chrono>
#include <thread>
#include <vector>

namespace bench {

/// Measures how long the processors stand still, as those of a virtual machine do now and then, for up to 30 ms, and
/// with them every thread that waits for them. A thread on each processor wakes up every millisecond, ahead of ordinary
/// threads, and notes how late it is.
class Metronome {
 public:
  Metronome() {
    for (unsigned processor = 0; processor < std::thread::hardware_concurrency(); ++processor) {
      _threads.emplace_back([this, processor](const std::stop_token& end) { Tick(processor, end); });
    }
  }

  /// The longest standstill since the last call, in milliseconds.
  double TakeLongest() { return _longest.exchange(0); }

 private:
  void Tick(unsigned processor, const std::stop_token& end) {
    cpu_set_t own;
    CPU_ZERO(&own);
    CPU_SET(processor, &own);
    pthread_setaffinity_np(pthread_self(), sizeof(own), &own);
    const sched_param first{sched_get_priority_min(SCHED_FIFO)};
    pthread_setschedparam(pthread_self(), SCHED_FIFO, &first);
    constexpr std::chrono::duration<double, std::milli> kPause(1);
    while (!end.stop_requested()) {
      const auto start = std::chrono::steady_clock::now();
      std::this_thread::sleep_for(kPause);
      const std::chrono::duration<double, std::milli> late = std::chrono::steady_clock::now() - start - kPause;
      double longest = _longest;
      while (late.count() > longest && !_longest.compare_exchange_weak(longest, late.count())) {
      }
    }
  }

  std::atomic<double> _longest = 0;
  std::vector<std::jthread> _threads;
};

}  // namespace bench
