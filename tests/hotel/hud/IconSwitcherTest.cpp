#include "hotel/hud/IconSwitcher.h"

#include <doctest/doctest.h>

#include "engine/ui/Image.h"
#include "tests/support/TestRun.h"

using namespace game;

TEST_CASE("an icon follows its currency, and one without an icon changes nothing") {
  tests::TestRun run;
  CurrencyData data;
  run.app.assets.Read("CurrencyData", data);
  auto& image = run.Place<engine::Image>("Icon", {});
  auto& icon = image.GetNode().Add<CurrencyIconSwitcher>();
  icon.Initialize(Currency::Gem, data, CurrencyPlacementType::Hud);
  run.Step(5);
  const auto gem = image.sprite;
  REQUIRE(gem);
  icon.Initialize(Currency::EventToolChristmas, data);
  run.Step(5);
  CHECK(image.sprite == gem);
  icon.Initialize(Currency::Dollar, data);
  run.Step(5);
  CHECK(image.sprite != gem);
  CHECK(run.log.Lines().empty());

  run.Place<BaseIconSwitcher>("Bare", {}).Initialize(engine::SpriteRef("Icons/Gem"));
  CHECK(run.log.Count("No graphic element on icon switcher: Bare") == 1);
}
