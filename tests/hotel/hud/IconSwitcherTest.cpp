/*
 * Puts icon switchers on placed nodes, runs a few steps and compares the sprite that the image
 * shows; a switcher without an image beside it must log one message.
 */
#include "hotel/hud/IconSwitcher.h"

#include <doctest/doctest.h>

#include "engine/ui/Image.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"

using namespace game;

TEST_CASE("an icon follows its currency, and a currency without an icon changes nothing") {
  tests::TestRun run;
  tests::ProvideNew<CurrencyData>();
  run.app.assets.Read("CurrencyData", The<CurrencyData>());
  auto& image = run.Place<engine::Image>("Icon", {});
  auto& icon = image.GetNode().Add<CurrencyIconSwitcher>();
  icon.Initialize(Currency::Gem, CurrencyPlacementType::Hud);
  run.Step(5);
  const auto gem = image.sprite;
  REQUIRE(gem);
  // A currency without an icon leaves the gem in place, and the empty log further down shows that
  // this isn't reported either.
  icon.Initialize(Currency::SpookyDollar);
  run.Step(5);
  CHECK(image.sprite == gem);
  icon.Initialize(Currency::Dollar);
  run.Step(5);
  CHECK(image.sprite != gem);
  CHECK(run.log.Lines().empty());

  run.Place<BaseIconSwitcher>("Bare", {}).Initialize(engine::SpriteRef("Icons/Gem"));
  CHECK(run.log.Count("No graphic element on icon switcher: Bare") == 1);
}
