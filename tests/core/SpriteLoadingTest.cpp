/*
 * Checks that loads and releases of one sprite are counted, and that the handle lives until the
 * count falls to zero.
 */
#include "core/SpriteLoading.h"

#include <doctest/doctest.h>

#include "tests/support/TestRun.h"

using namespace game;

TEST_CASE("a sprite is loaded once for all users and released with the last one") {
  tests::TestRun run;
  const engine::SpriteRef gem("Icons/Gem");
  LoadSprite(gem).Detach();
  LoadSprite(gem).Detach();
  run.Step(5);
  CHECK(gem.Uses() == 2);
  SpriteDisposer first(gem);
  first.Dispose();
  // Must not release again: the count would fall from 2 to 0 and the handle would be gone.
  first.Dispose();
  CHECK(gem.Handle().IsDone());
  ReleaseSprite(gem);
  CHECK(!gem.Handle().IsValid());
  CHECK(run.log.Lines().empty());

  // One release too many is logged but not counted below zero, so the next load gives 1.
  ReleaseSprite(gem);
  CHECK(run.log.Count("Can't release") == 1);
  CHECK(run.log.Count("Trying to unload invalid operation handle") == 1);
  LoadSprite(gem).Detach();
  run.Step(5);
  CHECK(gem.Uses() == 1);
}

TEST_CASE("a failed load doesn't count as a use") {
  tests::TestRun run;
  const engine::SpriteRef missing("Icons/Nothing");
  LoadSprite(missing).Detach();
  run.Step(5);
  CHECK(missing.Uses() == 0);
}
