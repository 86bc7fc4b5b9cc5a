#include "engine/task/TaskQueue.h"

#include "engine/base/Log.h"

namespace engine {

namespace {

bool Holds(const std::function<bool()>& condition) {
  try {
    return !condition || condition();
  } catch (const std::exception& error) {
    LogErrorOnce(std::string("A task waits for a condition that fails: ") + error.what());
    return false;
  }
}

}  // namespace

void TaskQueue::RunUpdatePhase() {
  RunReady();
  std::vector<Entry> stillWaiting;
  for (Entry& entry : std::exchange(_update, {})) {
    if (!entry.waiter.IsWaiting()) continue;
    if (Holds(entry.condition)) {
      entry.waiter.Resume();
    } else {
      stillWaiting.push_back(std::move(entry));
    }
  }
  // What began to wait during the pass stands behind those that waited before.
  _update.insert(_update.begin(), std::make_move_iterator(stillWaiting.begin()),
                 std::make_move_iterator(stillWaiting.end()));
  RunReady();
}

void TaskQueue::RunEndOfFramePhase() {
  for (const Waiter& waiter : std::exchange(_endOfFrame, {})) waiter.Resume();
}

void TaskQueue::RunReady() {
  while (!_ready.empty()) {
    const Waiter waiter = std::move(_ready.front());
    _ready.pop_front();
    waiter.Resume();
  }
}

}  // namespace engine
