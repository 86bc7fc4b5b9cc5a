/*
 * Runs the life of a task apart from its coroutine frame. Each suspension hands out a numbered
 * `Waiter`, which can resume that one wait only. A task ends through `Finish` or, when its owner
 * goes, through `Stop`; both wake those who await it. The holder count is a plain integer, so a
 * task must stay on one thread.
 */
#include "engine/task/Task.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/task/TaskQueue.h"

namespace engine {

TaskPointer::TaskPointer(TaskCell* cell) : _cell(cell) {
  if (_cell) ++_cell->_holders;
}
TaskPointer::TaskPointer(const TaskPointer& other) : TaskPointer(other._cell) {}
TaskPointer::~TaskPointer() {
  if (_cell && --_cell->_holders == 0) delete _cell;
}

void Waiter::Resume() const {
  if (!IsWaiting()) return;
  // Holds the cell during the call, since the resumed task may drop its other holders, this waiter
  // included.
  const TaskPointer task = _task;
  task->Resume();
}

// After wait 3 the task suspends again as wait 4, so a waiter numbered 3 is stale. A cleared
// `_frame` rules out tasks that have ended.
bool Waiter::IsWaiting() const { return _task && _task->_frame && !_task->_isRunning && _task->_waitNumber == _number; }

void TaskCell::Started(std::coroutine_handle<> frame) {
  _frame = frame;
  if (!IsBound() && App::Exists()) BindTo(App::Get());
}

// After an empty result the coroutine frame is destroyed, so the caller must not touch it.
std::optional<Waiter> TaskCell::Suspend() {
  _isRunning = false;
  if (_isStopping) {
    Stop();
    return std::nullopt;
  }
  return Waiter(this, ++_waitNumber);
}

void TaskCell::Resume() {
  _isRunning = true;
  _frame.resume();
}

void TaskCell::Finish() {
  _frame = {};
  _isRunning = false;
  _isDone = true;
  Unbind();
  if (_isAbandoned) LogLostError();
  for (const Waiter& waiter : std::exchange(_waiters, {})) waiter.Resume();
}

void TaskCell::OnOwnerGone() {
  if (_isRunning) {
    _isStopping = true;  // ends at its next wait
  } else {
    Stop();
  }
}

void TaskCell::Stop() {
  // Destroying the frame releases the promise's pointer, which may be the last one to this cell.
  const TaskPointer self(this);
  _isDone = true;
  std::exchange(_frame, {}).destroy();
  // Tasks that await this one are resumed by the main loop, not from inside the destruction of the owner.
  for (const Waiter& waiter : std::exchange(_waiters, {})) App::Get().tasks.Resume(waiter);
}

// Without any recorded waiter the answer is false: nobody has awaited the task yet.
bool TaskCell::HasLostItsCaller() const {
  return !_waiters.empty() && std::ranges::none_of(_waiters, &Waiter::IsWaiting);
}

void TaskCell::RethrowError() {
  if (auto error = std::exchange(_error, nullptr)) std::rethrow_exception(error);
}

void TaskCell::Abandon() {
  _isAbandoned = true;
  // A task still running logs its error in `Finish` instead.
  if (_isDone) LogLostError();
}

void TaskCell::LogLostError() {
  if (!_error) return;
  try {
    RethrowError();
  } catch (const std::exception& error) {
    LogError("A task ended with an error: {}", error.what());
  } catch (...) {
    LogError("A task ended with an unknown error");
  }
}

void NextUpdate::Begin(Waiter waiter) const { App::Get().tasks.WaitForUpdate(std::move(waiter)); }
void EndOfFrame::Begin(Waiter waiter) const { App::Get().tasks.WaitForEndOfFrame(std::move(waiter)); }
void Until::Begin(Waiter waiter) const { App::Get().tasks.WaitUntil(std::move(waiter), condition); }

void Seconds::Begin(Waiter waiter) const {
  const FrameTime& time = App::Get().time;
  // The due time is fixed when the wait begins: 2 seconds from 10 end in the first test at 12 or
  // later.
  App::Get().tasks.WaitUntil(std::move(waiter), [&time, due = time.now + length] { return time.now >= due; });
}

void RealSeconds::Begin(Waiter waiter) const {
  const FrameTime& time = App::Get().time;
  App::Get().tasks.WaitUntil(std::move(waiter), [&time, due = time.realNow + length] { return time.realNow >= due; });
}

}  // namespace engine
