/*
 * Builds the lobby without the rest of the game and seeks a path from one fixed point to each bed
 * and cabin in its node tree.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/nav/Navigation.h"
#include "engine/scene/Scene.h"

using namespace engine;

TEST_CASE("there is a way from the entrance to every bed and into every cabin") {
  RegisterEngineTypes();
  App app;
  Scene& scene = app.scenes.Create("Test");
  for (auto& node : app.assets.BuildScene("Lobby")) scene.Add(std::move(node));
  app.navigation.Rebuild().Detach();
  // The rebuild was detached, so these steps give it time to finish before the first path is
  // sought.
  for (int i = 0; i < 10; ++i) app.Step();

  int count = 0;
  const auto check = [&](const auto& self, const Node& node) -> void {
    if (node.Name() == "BedEnterPosition" || node.Name().starts_with("Cabin_")) {
      CAPTURE(node.Path());
      CHECK_FALSE(app.navigation.FindPath({3.6f, 0, -1}, node.Position()).empty());
      ++count;
    }
    for (const auto& child : node.Children()) self(self, *child);
  };
  for (const auto& root : scene.Roots()) check(check, *root);
  // Without the count, renamed nodes would match nothing and the test would pass unchecked.
  CHECK(count == 21 + 8);
}
