#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Mortal.h"

/// Asynchronous work on the main loop.
///
/// A `Task<T>` starts at once and runs in its caller up to its first real wait. A finished task does not suspend
/// whoever awaits it. The task of a member function belongs to its object: once that is gone, the task never resumes,
/// its locals are released, and whoever awaited it goes on with an empty result. Work that must outlive its screen is a
/// free function. A task that nobody awaits sends its error to the log.
///
/// The task of a free function belongs to an object, too, if its first parameter is a reference to a `Mortal`, such as
/// `GameSession&`: the task ends with that object, even if the parameter has no name.
///
/// Other parameters go into a task by value. No lambda with captures may be a coroutine: the captures would be gone.
namespace engine {

class TaskCell;

/// A counted pointer to the state of a task.
class TaskPointer {
 public:
  TaskPointer() = default;
  explicit TaskPointer(TaskCell* cell);
  TaskPointer(const TaskPointer& other);
  TaskPointer(TaskPointer&& other) noexcept : _cell(std::exchange(other._cell, nullptr)) {}
  ~TaskPointer();
  TaskPointer& operator=(TaskPointer other) noexcept {
    std::swap(_cell, other._cell);
    return *this;
  }
  TaskCell* operator->() const { return _cell; }
  TaskCell* Get() const { return _cell; }
  explicit operator bool() const { return _cell != nullptr; }

 private:
  TaskCell* _cell = nullptr;
};

/// One wait of one task. Resuming it twice, or after the task was stopped, does nothing.
class Waiter {
 public:
  Waiter() = default;
  Waiter(TaskCell* task, unsigned number) : _task(task), _number(number) {}
  void Resume() const;
  /// False once the task has gone on or was stopped.
  bool IsWaiting() const;

 private:
  TaskPointer _task;
  unsigned _number = 0;
};

/// The state of a task that outlives its coroutine frame: its error, and the tasks that await it. `TaskResult` adds the
/// result.
class TaskCell : public LifeBound {
 public:
  /// A task without an owner ends with the engine.
  void Started(std::coroutine_handle<> frame);
  /// Called where the task stops to wait. Empty when the task has lost its owner and is gone now.
  std::optional<Waiter> Suspend();
  /// Called when the coroutine has run to its end.
  void Finish();
  void Fail(std::exception_ptr error) { _error = std::move(error); }

  bool IsDone() const { return _isDone; }
  void Await(Waiter waiter) { _waiters.push_back(std::move(waiter)); }
  /// True when the tasks that awaited this one have been stopped: nobody will take its result.
  bool HasLostItsCaller() const;
  void RethrowError();
  /// Called when nobody holds the task any more: an error that nobody was told of goes to the log.
  void Abandon();

 private:
  friend class Waiter;
  friend class TaskPointer;

  void OnOwnerGone() override;
  void Resume();
  void Stop();
  void LogLostError();

  std::coroutine_handle<> _frame;
  std::exception_ptr _error;
  std::vector<Waiter> _waiters;
  int _holders = 0;
  unsigned _waitNumber = 0;
  bool _isRunning = true;
  bool _isStopping = false;
  bool _isDone = false;
  bool _isAbandoned = false;
};

namespace detail {

template <class T>
struct TaskResult : TaskCell {
  std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskCell {};

struct FinalWait {
  bool await_ready() noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> frame) noexcept {
    const TaskPointer cell = frame.promise().cell;
    frame.destroy();
    cell->Finish();
  }
  void await_resume() noexcept {}
};

template <class T>
struct PromiseBase {
  TaskPointer cell{new TaskResult<T>};

  PromiseBase() = default;
  template <class First, class... Rest>
  explicit PromiseBase(First& first, Rest&...) {
    if constexpr (std::is_base_of_v<Mortal, std::remove_cv_t<First>>) cell->BindTo(first);
  }
  TaskResult<T>& Result() { return static_cast<TaskResult<T>&>(*cell.Get()); }
  std::suspend_never initial_suspend() { return {}; }
  FinalWait final_suspend() noexcept { return {}; }
  void unhandled_exception() { cell->Fail(std::current_exception()); }
};

}  // namespace detail

template <class T = void>
class [[nodiscard("await the task, or call Detach")]] Task {
 public:
  struct promise_type;

  Task(Task&&) noexcept = default;
  Task& operator=(Task&& other) noexcept {
    std::swap(_cell, other._cell);
    return *this;
  }
  ~Task() {
    if (_cell) _cell->Abandon();
  }

  /// Lets the task run on by itself.
  void Detach() && {}
  bool IsDone() const { return _cell->IsDone(); }

  struct Awaiter {
    TaskPointer cell;
    bool await_ready() { return cell->IsDone(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      const TaskPointer task = cell;  // `Suspend` may destroy the coroutine frame, and `this` with it
      if (auto waiter = caller.promise().cell->Suspend()) task->Await(*waiter);
    }
    T await_resume() {
      cell->RethrowError();
      if constexpr (!std::is_void_v<T>) {
        auto& value = static_cast<detail::TaskResult<T>&>(*cell.Get()).value;
        return value ? std::move(*value) : T{};
      }
    }
  };
  Awaiter operator co_await() const { return {_cell}; }

 private:
  explicit Task(TaskPointer cell) : _cell(std::move(cell)) {}
  TaskPointer _cell;
};

template <class T>
struct Task<T>::promise_type : detail::PromiseBase<T> {
  using detail::PromiseBase<T>::PromiseBase;
  Task get_return_object() {
    this->cell->Started(std::coroutine_handle<promise_type>::from_promise(*this));
    return Task(this->cell);
  }
  template <class Value>
  void return_value(Value&& value) {
    this->Result().value.emplace(std::forward<Value>(value));
  }
};

template <>
struct Task<void>::promise_type : detail::PromiseBase<void> {
  using detail::PromiseBase<void>::PromiseBase;
  Task get_return_object() {
    cell->Started(std::coroutine_handle<promise_type>::from_promise(*this));
    return Task(cell);
  }
  void return_void() {}
};

/// Base of the waits below: `Begin` keeps the waiter and resumes it later.
template <class Derived>
struct Wait {
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    Derived wait = static_cast<Derived&>(*this);  // `Suspend` may destroy the coroutine frame, and `this` with it
    if (auto waiter = caller.promise().cell->Suspend()) wait.Begin(*waiter);
  }
  void await_resume() const {}
};

/// Awaited by a task to get its own state, without suspending it.
struct ThisTask {
  TaskPointer cell;
  bool await_ready() const { return false; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> caller) {
    cell = caller.promise().cell;
    return false;
  }
  TaskPointer await_resume() const { return cell; }
};

/// Until the next tasks phase: that of this frame, if it is still to come.
struct NextUpdate : Wait<NextUpdate> {
  void Begin(Waiter waiter) const;
};
/// Until after drawing of this frame (or of the next one, when called after it).
struct EndOfFrame : Wait<EndOfFrame> {
  void Begin(Waiter waiter) const;
};
/// Game time; `RealSeconds` ignores the time scale.
struct Seconds : Wait<Seconds> {
  explicit Seconds(double length) : length(length) {}
  void Begin(Waiter waiter) const;
  double length;
};
struct RealSeconds : Wait<RealSeconds> {
  explicit RealSeconds(double length) : length(length) {}
  void Begin(Waiter waiter) const;
  double length;
};
/// Until the condition holds; tested once a frame in the tasks phase, never inside the call that begins to wait.
struct Until : Wait<Until> {
  explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
  void Begin(Waiter waiter) const;
  std::function<bool()> condition;
};

/// A result that arrives later. Copies share it. It is set once; later settings are ignored.
template <class T>
class Completion {
  struct State;

 public:
  Completion() : _state(std::make_shared<State>()) {}

  void Set(T value) const {
    if (_state->IsSet()) return;
    _state->value = std::move(value);
    _state->ResumeAll();
  }
  void Fail(std::exception_ptr error) const {
    if (_state->IsSet()) return;
    _state->error = std::move(error);
    _state->ResumeAll();
  }
  bool IsSet() const { return _state->IsSet(); }
  /// The value; only when set and not failed.
  const T& Value() const { return *_state->value; }

  struct Awaiter {
    std::shared_ptr<State> state;
    bool await_ready() { return state->IsSet(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> caller) {
      const auto shared = state;
      if (auto waiter = caller.promise().cell->Suspend()) shared->waiters.push_back(*waiter);
    }
    T await_resume() {
      if (state->error) std::rethrow_exception(state->error);
      return *state->value;
    }
  };
  Awaiter operator co_await() const { return {_state}; }

 private:
  struct State {
    std::optional<T> value;
    std::exception_ptr error;
    std::vector<Waiter> waiters;

    bool IsSet() const { return value || error; }
    void ResumeAll() {
      for (const Waiter& waiter : std::exchange(waiters, {})) waiter.Resume();
    }
  };
  std::shared_ptr<State> _state;
};

}  // namespace engine
