/*
 * Checks with a counting component that `TestRun` sets fields before hooks, counts its steps and
 * reports a failed wait in full.
 */
#include "tests/support/TestRun.h"

#include <doctest/doctest.h>

using namespace tests;

namespace {

struct Counter : engine::Component {
  int count = 0;
  // Makes the order visible: a count of 2 that is set before this hook becomes 20, one set after
  // it would stay 2.
  void OnCreated() override { count *= 10; }
  void OnUpdate() override { ++count; }
};

}  // namespace

TEST_CASE("a test run waits for what is to come, and tells why it gave up") {
  TestRun run;
  const Counter& counter = run.Place<Counter>("Counter", {0, 0, 0}, [](Counter& c) { c.count = 2; });
  // From 20, three updates lead to 23, hence frame 3 below.
  CHECK(run.Until("it counts", 10, [&] { return counter.count == 23; }));
  CHECK(run.app.time.frame == 3);
  engine::LogError("the counter is tired");
  const Outcome outcome = run.Until(
      "it is at 100", 5, [&] { return counter.count == 100; },
      [&] { return "it is at " + std::to_string(counter.count); });
  // Five more updates after 23 give 28.
  CHECK(outcome.problem ==
        "gave up after 5 steps, waiting until it is at 100; it is at 28\n  logged: the counter is tired");
}
