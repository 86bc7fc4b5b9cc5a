/*
 * Queues work under one mutex; threads started by Add take it out in order and run it unlocked.
 */
#include "engine/task/WorkerPool.h"

#include <sys/resource.h>
#include <unistd.h>

namespace engine {

WorkerPool::~WorkerPool() {
  {
    const std::lock_guard lock(_mutex);
    _isEnding = true;
  }
  // _threads is the last member, so it is destroyed first and joins the threads while the mutex,
  // condition and queue still exist.
  _hasWork.notify_all();
}

void WorkerPool::Add(std::function<void()> work) {
  {
    const std::lock_guard lock(_mutex);
    _work.push_back(std::move(work));
    while (static_cast<int>(_threads.size()) < _count) _threads.emplace_back([this] { RunThread(); });
  }
  _hasWork.notify_one();
}

void WorkerPool::RunThread() {
  if (yieldsToDrawing) setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), 5);
  for (;;) {
    std::function<void()> work;
    {
      std::unique_lock lock(_mutex);
      _hasWork.wait(lock, [this] { return _isEnding || !_work.empty(); });
      if (_isEnding) return;
      work = std::move(_work.front());
      _work.pop_front();
    }
    // Run wraps its work in a packaged_task, so an exception reaches the future instead of ending
    // the program.
    work();
  }
}

}  // namespace engine
