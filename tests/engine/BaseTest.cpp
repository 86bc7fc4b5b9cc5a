/*
 * Checks the limits of Random::Chance and logging from several threads.
 */
#include <doctest/doctest.h>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/task/InParallel.h"

using namespace engine;

TEST_CASE("what has a chance of 1 always happens, what has a chance of 0 never does") {
  constexpr std::uint64_t kHighest = 14887684;  // a seed whose first number is the highest there is
  REQUIRE(Random(kHighest).Unit() == 1);
  CHECK(Random(kHighest).Chance(1));
  // The unit number can be exactly 1, so this seed tells a chance of 1 from one just below it.
  CHECK_FALSE(Random(kHighest).Chance(0.999f));
  Random random(1);
  for (int i = 0; i < 1000; ++i) CHECK_FALSE(random.Chance(0));
}

TEST_CASE("several threads may log at the same time, and each fault is logged once") {
  const LogCapture log;
  // Halving the index gives each text twice, so 20000 calls leave 10000 errors.
  DoInParallel(20000, [](std::size_t i) { LogErrorOnce("fault " + std::to_string(i / 2)); });
  CHECK(log.CountErrors() == 10000);
}
