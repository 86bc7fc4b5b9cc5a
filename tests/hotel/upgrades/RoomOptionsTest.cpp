/*
 * Opens a choice of three designs from hand-made data and follows it from the first preview to the
 * answer. The callbacks and the final answer append to one string, so a single comparison covers
 * their order and their number. The knowledge of gems is set before Ask, and it decides which
 * button the third card shows.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/GamePrices.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hotel/upgrades/DesignChoice.h"
#include "tests/hotel/hud/TestHud.h"
#include "ui/Popup.h"

using namespace game;
using tests::TestHud;

TEST_CASE("a room's next design is previewed, then taken once, gems are only asked for when the player knows them") {
  TestHud game;
  game.Set(game::Currency::Gem, 50);
  DesignChoice choice;
  // One plain design, one marked isRw and one marked isHard, in the order of the cells.
  choice.optionsInfo = {{}, {.isRw = true}, {.isHard = true}};
  choice.starsReward = 6;
  choice.rwStarsReward = 9;
  choice.moneyMultiplier = 1.2f;
  choice.premiumMoneyMultiplier = 1.5f;
  std::string told;
  choice.onOpened = [&] { told += "begin "; };
  choice.onPreviewed = [&](int option) { told += fmt::format("see {} ", option); };

  std::string button, expected;
  float gems = 50;
  SUBCASE("before he knows gems") {
    button = "Free";
    expected = "begin see 0 see 2 take 2 as Room";
  }
  SUBCASE("after he knows gems") {
    game::CurrencyData::SetWasHardButtonUnlocked(true);
    button = "Gems";
    // The price is looked up rather than written down, so a new balance doesn't break the test.
    gems -=
        static_cast<float>(The<GamePrices>().GetHardPriceForPlacement(game::HardPricePointType::upgrade_room_price));
    expected = "begin see 0 see 2 take 2 as RoomHard";
  }
  const auto answer = Ask(choice);
  const auto& popup = game.OpenPopup();
  CHECK(!game.hud->SettingsButton().GetNode().IsActive());
  const auto& cells = popup.GetNode().Find("Board/Cells")->Children();
  REQUIRE(cells.size() == 3);
  const auto text = [&](int cell, const char* path) { return cells[cell]->Find(path)->Need<engine::Text>().text; };
  CHECK(text(0, "Stars/Amount") + text(1, "Stars/Amount") + text(2, "Stars/Amount") == "+6+9+9");
  // The isRw card shows both higher rewards, 9 stars and x1.5; the isHard card shows the higher
  // stars with the ordinary x1.2.
  CHECK(text(0, "Money/Amount") + text(1, "Money/Amount") + text(2, "Money/Amount") == "x1.2x1.5x1.2");
  const auto click = [&](const std::string& path) { cells[2]->Find(path)->Need<engine::Button>().onClick.Raise(); };
  click("Picture");
  // The second click on the same picture must add no further "see 2". The "see 0" comes from the
  // opening itself.
  click("Picture");
  REQUIRE(cells[2]->Find(button)->IsActive());
  click(button);
  // Gives the popup time to close. The cells belong to it, so text and click must not be used from
  // here on.
  game.Step(60);
  REQUIRE(answer.IsSet());
  told += fmt::format("take {} as {}", answer.Value().option, engine::ToName(answer.Value().type));
  CHECK(told == expected);
  CHECK(game.Balance(game::Currency::Gem) == gems);
  CHECK(game.Popups().ActivePopups().empty());
  CHECK(game.hud->SettingsButton().GetNode().IsActive());
}
