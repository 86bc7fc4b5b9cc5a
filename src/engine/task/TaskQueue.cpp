/*
 * Resumes waiting tasks in two phases of a frame. Lists are swapped out before they are walked,
 * because a resumed task may begin a new wait at once.
 */
#include "engine/task/TaskQueue.h"

#include "engine/base/Log.h"

namespace engine {

namespace {

// An empty condition counts as met; one that throws counts as not met, so its task keeps waiting.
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
  std::vector<Entry> waiting = std::exchange(_update, std::move(_spare));
  std::erase_if(waiting, [](const Entry& entry) {
    // The waiter is tested first, so the condition of a stopped task is not called; its entry is
    // simply dropped.
    if (entry.waiter.IsWaiting() && !Holds(entry.condition)) return false;
    entry.waiter.Resume();
    return true;
  });
  // Tasks that began to wait during this pass come after those that waited before.
  std::ranges::move(_update, std::back_inserter(waiting));
  _update.clear();
  _spare = std::exchange(_update, std::move(waiting));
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
