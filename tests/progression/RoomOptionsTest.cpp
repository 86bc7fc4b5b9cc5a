/*
 * Opens the popup for a room's designs in a test hud, clicks through the third option and compares
 * the callbacks, the gems and the hud with what is expected. All callbacks write into one string,
 * so their order is checked along with their number.
 */
#include <doctest/doctest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "progression/OptionsPopupData.h"
#include "tests/ui/TestHud.h"
#include "ui/CurrencyData.h"

using namespace progression;
using tests::TestHud;

TEST_CASE("a room's next design is previewed, then taken once; gems are only asked for when the player knows them") {
  TestHud game;
  game.Set(ui::Currency::Gem, 50);
  const auto options = std::make_shared<OptionsPopupData>();
  options->session = game.session;
  // One plain option, one with isRw and one with isHard. Both special ones show the 9 stars, but
  // only the isRw one shows the premium multiplier of 1.5.
  options->optionsInfo = {{}, {.isRw = true}, {.isHard = true}};
  options->starsReward = 6;
  options->rwStarsReward = 9;
  options->moneyMultiplier = 1.2f;
  options->premiumMoneyMultiplier = 1.5f;
  std::string told;
  options->OnInitialized = [&] { told += "begin "; };
  options->onPreviewClicked = [&](int option) { told += fmt::format("see {} ", option); };
  options->onOptionChosen = [&](int option, UpgradeEventType type) {
    told += fmt::format("take {} as {}", option, engine::ToName(type));
  };

  std::string button, expected;
  float gems = 50;
  // The same cell is clicked in both subcases; the unlocked flag decides whether its button is
  // Free or Gems, and so whether the balance falls.
  SUBCASE("before") {
    button = "Free";
    expected = "begin see 0 see 2 take 2 as Room";
  }
  SUBCASE("after") {
    ui::CurrencyData::SetWasHardButtonUnlocked(true);
    button = "Gems";
    gems -= static_cast<float>(game.data->prices.GetHardPriceForPlacement(startup::HardPricePointType::upgrade_room_price));
    expected = "begin see 0 see 2 take 2 as RoomHard";
  }
  const auto& popup = game.Open(ui::PopupType::SeveralOptionsPopup, options);
  CHECK(!game.hud->SettingsButton().GetNode().IsActive());
  const auto& cells = popup.GetNode().Find("Board/Cells")->Children();
  REQUIRE(cells.size() == 3);
  const auto text = [&](int cell, const char* path) { return cells[cell]->Find(path)->Need<engine::Text>().text; };
  CHECK(text(0, "Stars/Amount") + text(1, "Stars/Amount") + text(2, "Stars/Amount") == "+6+9+9");
  CHECK(text(0, "Money/Amount") + text(1, "Money/Amount") + text(2, "Money/Amount") == "x1.2x1.5x1.2");
  const auto click = [&](const std::string& path) { cells[2]->Find(path)->Need<engine::Button>().onClick.Raise(); };
  // Option 0 is already seen on opening. The second click on the same picture adds nothing, so
  // "see 2" is expected once.
  click("Picture");
  click("Picture");
  REQUIRE(cells[2]->Find(button)->IsActive());
  click(button);
  // Gives the popup time to close before the lists and the settings button are read.
  game.Step(60);
  CHECK(told == expected);
  CHECK(game.Balance(ui::Currency::Gem) == gems);
  CHECK(game.Popups().ActivePopups().empty());
  CHECK(game.hud->SettingsButton().GetNode().IsActive());
}
