#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/task/Task.h"

namespace engine {

/// The tasks that wait for a phase of the frame. They resume in the order in which they began to wait.
class TaskQueue {
 public:
  void WaitForUpdate(Waiter waiter) { _update.push_back({std::move(waiter), {}}); }
  void WaitUntil(Waiter waiter, std::function<bool()> condition) {
    _update.push_back({std::move(waiter), std::move(condition)});
  }
  void WaitForEndOfFrame(Waiter waiter) { _endOfFrame.push_back(std::move(waiter)); }
  /// Resumes a task in the next tasks phase at the latest.
  void Resume(Waiter waiter) { _ready.push_back(std::move(waiter)); }

  void RunUpdatePhase();
  void RunEndOfFramePhase();

 private:
  struct Entry {
    Waiter waiter;
    std::function<bool()> condition;  // empty: resumes in the next pass
  };

  void RunReady();

  std::vector<Entry> _update, _spare;  // the spare one is empty, and keeps its memory
  std::deque<Waiter> _ready;
  std::vector<Waiter> _endOfFrame;
};

}  // namespace engine
