#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

/// A few threads that take work off the main loop, such as decoding. They start with the first work; work that nobody
/// has begun when the pool ends is dropped.
class WorkerPool {
 public:
  explicit WorkerPool(int threads) : _count(threads) {}
  ~WorkerPool();

  /// Software rendering needs all processors, and a frame waits for the slowest. Once this is set, new worker threads
  /// get a lower priority.
  static inline std::atomic<bool> yieldsToDrawing = false;

  template <class Work>
  auto Run(Work work) -> std::future<decltype(work())> {
    auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
    auto result = task->get_future();
    Add([task] { (*task)(); });
    return result;
  }

 private:
  void Add(std::function<void()> work);
  void RunThread();

  int _count;
  std::mutex _mutex;
  std::condition_variable _hasWork;
  std::deque<std::function<void()>> _work;
  bool _isEnding = false;
  std::vector<std::jthread> _threads;
};

}  // namespace engine
