/*
 * Checks when coroutine tasks start, wait, resume and end. The small tasks here write to a log
 * owned by the test, which must outlive them because they hold it by reference. Detached tasks run
 * up to their first wait inside the call, and App::Step then resumes those that wait for a frame.
 */
#include "engine/task/Task.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"

using namespace engine;

namespace {

struct Owner : Mortal {
  std::vector<std::string>& log;
  explicit Owner(std::vector<std::string>& log) : log(log) {}

  Task<int> Work() {
    // Its destructor tells when the task's local variables are released, whether the task finishes
    // or is cut off.
    struct Local {
      std::vector<std::string>& log;
      ~Local() { log.push_back("released"); }
    } local{log};
    log.push_back("started");
    co_await NextUpdate{};
    log.push_back("went on");
    co_return 7;
  }
  Task<> EndMyself(std::unique_ptr<Owner>* self) {
    co_await NextUpdate{};
    // Destroys the owner while its own task is running. The task may go on to its next wait, but
    // must not be resumed from there.
    self->reset();
    co_await NextUpdate{};
    FAIL("a task went on after its owner");
  }
};

Task<> Note(std::vector<std::string>& log, std::string name, int frames) {
  for (int i = 0; i < frames; ++i) co_await NextUpdate{};
  log.push_back(name);
}

Task<> Throw() {
  // Waits first, so the error arises during a step and not in the call that starts the task.
  co_await NextUpdate{};
  throw std::runtime_error("broken");
}

Task<> Catch(std::vector<std::string>& log) {
  try {
    co_await Throw();
  } catch (const std::runtime_error& error) {
    log.push_back(error.what());
  }
}

Task<> Expect(std::vector<std::string>& log, Owner& owner) {
  // A `Mortal` as the first parameter would own this task, so the log comes first.
  const int result = co_await owner.Work();
  log.push_back("got " + std::to_string(result));
}

}  // namespace

TEST_CASE("a task runs to its first wait at once and resumes in the order of waiting") {
  App app;
  std::vector<std::string> log;
  Note(log, "at once", 0).Detach();
  CHECK(log == std::vector<std::string>{"at once"});
  Note(log, "second", 2).Detach();
  Note(log, "first", 1).Detach();
  Note(log, "third", 2).Detach();
  app.Step();
  app.Step();
  // "first" waits one frame less and overtakes "second"; "second" and "third" wait equally long
  // and keep their order.
  CHECK(log == std::vector<std::string>{"at once", "first", "second", "third"});
}

TEST_CASE("a task ends with its owner, and whoever awaits it goes on with an empty result") {
  App app;
  std::vector<std::string> log;
  auto owner = std::make_unique<Owner>(log);
  SUBCASE("the owner lives") {
    Expect(log, *owner).Detach();
    app.Step();
    CHECK(log == std::vector<std::string>{"started", "went on", "released", "got 7"});
  }
  SUBCASE("the owner dies while the task waits") {
    Expect(log, *owner).Detach();
    owner.reset();
    // The locals are released within reset(), but the waiting task goes on only in the next step.
    CHECK(log == std::vector<std::string>{"started", "released"});
    app.Step();
    // The empty result of a Task<int> is 0.
    CHECK(log.back() == "got 0");
  }
  SUBCASE("the task itself ends its owner") {
    owner->EndMyself(&owner).Detach();
    for (int i = 0; i < 3; ++i) app.Step();
    CHECK(!owner);
  }
}

TEST_CASE("an error reaches whoever awaits, else the log") {
  App app;
  LogCapture capture;
  std::vector<std::string> log;
  Catch(log).Detach();
  app.Step();
  CHECK(log == std::vector<std::string>{"broken"});
  // Catch has dealt with the error, so it must not be logged as well.
  CHECK(capture.CountErrors() == 0);
  Throw().Detach();
  app.Step();
  CHECK(capture.Count("broken") == 1);
}

TEST_CASE("a task can wait for a condition, a time, the end of the frame and a completion") {
  App app;
  std::vector<std::string> log;
  bool isReady = true;
  Completion<int> answer;
  // Takes parameters instead of captures, because a coroutine keeps its parameters itself while
  // captures stay in the lambda object.
  const auto wait = [](App& app, std::vector<std::string>& log, bool& isReady, Completion<int> answer) -> Task<> {
    co_await Until([&isReady] { return isReady; });
    log.push_back("until");
    const double start = app.time.now;
    co_await Seconds(0.5);
    // Time passes in whole frames, so the wait may last slightly longer than asked.
    log.push_back(std::abs(app.time.now - start - 0.5) < 0.02 ? "half a second" : "wrong time");
    co_await EndOfFrame{};
    log.push_back("end of frame");
    log.push_back(std::to_string(co_await answer));
  };
  wait(app, log, isReady, answer).Detach();
  CHECK(log.empty());  // never inside the call, even when the condition holds
  for (int i = 0; i < 40; ++i) app.Step();
  answer.Set(42);
  // The first answer counts, and the task has received it without another step.
  answer.Set(43);
  CHECK(log == std::vector<std::string>{"until", "half a second", "end of frame", "42"});
}
