#pragma once

#include <algorithm>
#include <atomic>
#include <cstddef>
#include <thread>
#include <vector>

namespace engine {

/// Calls `work` for each number below `count`, in any order and on all processors, and returns when all calls have
/// ended. `work` must not throw.
template <class Work>
void DoInParallel(std::size_t count, const Work& work) {
  std::atomic<std::size_t> next = 0;
  const auto help = [&] {
    for (std::size_t i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::jthread> helpers;
  const std::size_t threads = std::min<std::size_t>(std::thread::hardware_concurrency(), count);
  for (std::size_t i = 1; i < threads; ++i) helpers.emplace_back(help);
  help();
}

}  // namespace engine
