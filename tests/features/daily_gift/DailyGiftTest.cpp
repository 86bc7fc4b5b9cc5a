/*
 * Plays the daily gift in a whole started game. The content is copied to a temporary folder, where
 * the popup's prefab and text are added, and the gift is claimed by a press on its button. A trip
 * to the second hotel then shows that it doesn't come twice.
 */
#include <doctest/doctest.h>

#include <algorithm>

#include "economy/Wallet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hotel/Feature.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/UIController.h"

namespace game::daily_gift {
void Register(Feature& feature);
}

using namespace game;

namespace {

/// The game's content plus that of the example feature in the docs.
void AddContent(const tests::TemporaryFolder& content) {
  std::filesystem::copy("content", content.path, std::filesystem::copy_options::recursive);
  std::filesystem::copy("tests/features/daily_gift/DailyGift.json", content.path / "prefabs/Popups/DailyGift.json");
  std::string texts = content.Read("texts/en.json");
  // The match begins at the line break before the brace, so + 2 is just behind the brace, and the
  // new entry with its comma becomes the first.
  content.Write("texts/en.json", texts.insert(texts.find("\n{") + 2, R"("daily_gift_head": "Welcome back!",)"));
}

PopupBase* FindOpen() {
  const auto& popups = The<UIController>().PopupManager().ActivePopups();
  return popups.empty() ? nullptr : popups.back().Get();
}

}  // namespace

// Comes last, because a feature that was registered stays so for all later tests of the same process.
TEST_CASE("the example feature in the docs appears once a day, and pays" * doctest::test_suite("last")) {
  Feature feature("daily_gift");
  // Comes before the start of the game, since the offer hangs on the opening of a hotel.
  game::daily_gift::Register(feature);
  const tests::TemporaryFolder save, content;
  AddContent(content);
  tests::StartedGame game(save.path, "{}", {}, content.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();

  REQUIRE(game.Until([] { return FindOpen() != nullptr; }));
  engine::Node& popup = FindOpen()->GetNode();
  const auto texts = popup.GetAllBelow<engine::Text>();
  CHECK(std::ranges::count(texts, "Welcome back!", &engine::Text::text) > 0);
  const float gems = The<Wallet>().GetValue(Currency::Gem);
  popup.Find("Card/Content/Claim")->Get<engine::Button>()->onClick.Raise();
  CHECK(game.Until([] { return !FindOpen(); }));
  // The popup closes only after the payment was awaited, so the gems are there by now.
  CHECK(The<Wallet>().GetValue(Currency::Gem) == gems + 3);

  REQUIRE(game.Travel(HotelId::Hotel_2));
  // An absence can't be waited for, so the game gets a fixed time to show a popup.
  game.Step(600);
  CHECK(!FindOpen());
}
