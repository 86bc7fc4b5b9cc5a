/*
 * Checks that a refused language leaves the current one in place and raises no event: after one
 * refusal and one success the counter stands at 1.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "kit/Kit.h"

TEST_CASE("a language without texts changes nothing") {
  engine::App app;
  kit::Kit kit;
  int changes = 0;
  kit.texts.onLanguageChanged.Add([&changes] { ++changes; });
  CHECK(!kit.texts.SetLanguage("../config/Store"));
  CHECK(kit.texts.Language() == "en");
  CHECK(kit.texts.SetLanguage("de"));
  CHECK(changes == 1);
}
