/*
 * Presses the developer's options by name, through the panel's rows and through the HUD's buttons,
 * and checks the effect on wallet, offers, saved files and log. Each test starts its own game and
 * waits until it is in play. ErrorsSince reads the log from a remembered line on, so that errors
 * of the start don't count. What is static, such as the panel's permission, outlives a game and
 * has to be put back by the test.
 */
#include <doctest/doctest.h>

#include <set>

#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "engine/prefs/Preferences.h"
#include "features/debug/DebugButtons.h"
#include "features/debug/DeveloperPanel.h"
#include "features/offers/special/SpecialOffers.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/DeveloperOptions.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;
using tests::StartedGame;

namespace {

void Press(const std::string& name, int number = 0) { FindDeveloperOption(name).Press(number); }

/// The errors since a line of the log, with the options that were pressed before each. There is no cloud in these
/// tests.
std::string ErrorsSince(const StartedGame& game, std::size_t start) {
  std::string errors, last;
  for (std::size_t i = start; i < game.log.Lines().size(); ++i) {
    const auto& [level, text] = game.log.Lines()[i];
    // Kept until the next press, so an error that shows up some steps later is still listed under
    // the option before it.
    if (text.starts_with("Developer's option")) last = text;
    if (level == engine::LogLevel::Error && text != "Cloud saving is not available")
      errors += last + ": " + text + "\n";
  }
  return errors;
}

}  // namespace

TEST_CASE("each developer's option can be pressed again and again, in a hotel and between hotels") {
  StartedGame game({}, "{}", [](StartedGame& started) { started.furnished = {HotelId::Hotel_1, HotelId::Hotel_2}; });
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Without this, an empty list would let the loops below pass with nothing pressed.
  REQUIRE(DeveloperOptions().size() > 50);
  const std::size_t start = game.log.Lines().size();
  for (const DeveloperOption& option : DeveloperOptions()) {
    // The option's own number comes first, or 0 if it has none; an option whose number is 5 is
    // pressed with 5, 1 and 2.
    for (const int number : {option.number.value_or(0), 1, 2}) {
      option.Press(number);
      game.Step(20);
    }
    The<UIController>().PopupManager().DropAll();
    // An option may have led out of the hotel, and the next one has to start from a game in play.
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  }
  CHECK(ErrorsSince(game, start) == "");

  game.Hotels().LoadHotel(HotelId::Hotel_1).Detach();
  // From here until the new hotel is ready there is no session. The loop below makes no steps, so
  // all its presses fall into this gap.
  REQUIRE(game.Until([] { return !ServiceLocator<GameSession>::IsRegistered(); }));
  const std::size_t between = game.log.Lines().size();
  for (const DeveloperOption& option : DeveloperOptions()) {
    for (const int number : {option.number.value_or(0), 1, 2}) option.Press(number);
  }
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  game.Step(300);
  CHECK(ErrorsSince(game, between) == "");
}

TEST_CASE("money that a developer gives or takes moves through the wallet, and never falls below zero") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto gems = [] { return The<Wallet>().GetValue(Currency::Gem); };
  const float before = gems();
  Press("AddGems", 50);
  CHECK(gems() == before + 50);
  // Far more than there is, so the wallet has to stop at 0 rather than go negative.
  Press("AddGems", -100000);
  CHECK(gems() == 0);
}

TEST_CASE("the list has all options, takes their numbers, and makes way for what they open") {
  debug::DeveloperPanel::isAllowed = true;
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // The panel was made during the start and stays usable. The permission is taken back, because it
  // would otherwise hold for the games of later tests, too.
  debug::DeveloperPanel::isAllowed = false;
  auto& panel = *The<UIController>().GetNode().GetBelow<debug::DeveloperPanel>();
  panel.Open();
  game.Step();
  const auto rows = panel.GetNode().GetAllBelow<debug::OptionRow>();
  CHECK(rows.size() == DeveloperOptions().size());
  const auto press = [&rows](const std::string& option, const std::string& number) {
    for (const debug::OptionRow* row : rows) {
      const engine::Node& node = row->GetNode();
      if (node.Find("Name")->Need<engine::Text>().text != option) continue;
      node.Find("Number")->Need<engine::TextInput>().SetValue(number);
      node.Find("Press")->Need<engine::Button>().onClick.Raise();
    }
  };
  const float before = The<Wallet>().GetValue(Currency::Gem);
  press("AddGems", "40");
  // A text that is no number adds nothing, so only the 40 from the row above arrive.
  press("AddGems", "many");
  CHECK(The<Wallet>().GetValue(Currency::Gem) == before + 40);
  press("StartBattlePass", "");
  CHECK(game.Until([&panel] { return !panel.GetNode().Find("Card")->IsActive(); }));
}

TEST_CASE("testers go through all special offers from the HUD, one after the other, and begin anew") {
  // The remote value brings the HUD's debug buttons; a game without it has none, as the next test
  // shows.
  StartedGame game({}, R"({"specialOffersDebugOn": 1})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const engine::Node& buttons = The<UIController>().GetNode().GetBelow<debug::DebugButtons>()->GetNode();
  const auto isSeen = [&buttons](const char* name) { return buttons.Find(name)->IsActive(); };
  CHECK(isSeen("BattlePass"));
  CHECK(isSeen("MultiOffer"));
  CHECK(!isSeen("RestartOffers"));

  PopupManager& popups = The<UIController>().PopupManager();
  std::set<offers::SpecialOfferType> shown;
  // Called again and again while waiting, so it may note the same offer many times; the set keeps
  // each type once.
  const auto hasOffer = [&] {
    const bool isOpen = popups.FindOpen<offers::UniversalOfferPopup>() != nullptr;
    if (isOpen) shown.insert(The<offers::SpecialOffers>().ActiveOfferType());
    return isOpen;
  };
  // Ends when the button to begin anew appears, which happens after the last offer. The 20 only
  // keeps a failure from looping forever.
  for (int i = 0; i < 20 && !isSeen("RestartOffers"); ++i) {
    Press("LaunchNewOffer");
    REQUIRE(game.Until([&] { return hasOffer() || isSeen("RestartOffers"); }));
    popups.CloseAll();
    REQUIRE(game.Until([&] { return !popups.IsBusy(); }));
  }
  CHECK(shown.size() == The<offers::SpecialOffers>().Data().offersSequence.size());
  REQUIRE(isSeen("RestartOffers"));
  buttons.Find("RestartOffers")->Need<engine::Button>().onClick.Raise();
  CHECK(!isSeen("RestartOffers"));
  // The first offer comes back by itself, with no further press of LaunchNewOffer.
  CHECK(game.Until(hasOffer));
}

TEST_CASE("a released game shows no tools") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const engine::Node& interface = The<UIController>().GetNode();
  CHECK(!interface.GetBelow<debug::DebugButtons>());
  CHECK(!interface.GetBelow<debug::DeveloperPanel>());
}

TEST_CASE("after everything was cleared nothing is written until the next start, which is a new game") {
  const tests::TemporaryFolder saves;
  // The game ends with each call, before the next one starts on the same folder, so the calls
  // share nothing but the saved files.
  const auto start = [&saves](const auto& play) {
    StartedGame game(saves.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    play(game);
  };
  start([](StartedGame& game) {
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 5);
    game.Step(300);
  });
  start([](StartedGame& game) {
    CHECK(The<GameData>().GetHotelLevel(HotelId::Hotel_1, true) == 5);
    Press("ClearPlayerPrefs");
    // Gems, time and a pause all follow the clearing, and none of them may bring a saved game back
    // into the folder.
    Press("AddGems", 7);
    game.Step(300);
    game.app.SetPaused(true);
  });
  for (const auto& file : std::filesystem::directory_iterator(saves.path)) {
    const std::string text = saves.Read(file.path().filename());
    CHECK_MESSAGE(text.find("savedGame") == std::string::npos, file.path().string());
  }
  start([](StartedGame&) { CHECK(The<GameData>().GetHotelLevel(HotelId::Hotel_1, true) == 0); });
}

TEST_CASE("a hotel's income is measured for three minutes") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  Press("CollectIncome");
  const auto earn = [](float amount, const char* place) {
    The<Wallet>().Accrue({Currency::Dollar, amount}, {.place = place});
  };
  // The earnings are 600 + 300 = 900, or 300 for each of the three minutes, and 600 / 3 = 200
  // without the pool. The 100 taken away doesn't lower either.
  earn(600, "reception");
  earn(300, "pool");
  earn(-100, "debug");
  game.Step(60 * 90);
  // Pressed halfway, at 90 seconds. It must not begin anew, or the first report wouldn't be there
  // after 91 more.
  Press("CollectIncome");
  game.Step(60 * 91);
  // Comes after the three minutes are over, so it must not show in the report.
  earn(900, "reception");
  CHECK(game.log.Count("Full hotel income: 300") == 1);
  CHECK(game.log.Count("Rooms only income: 200") == 1);
  // Time for another whole measurement, which would be reported if the second press had queued
  // one.
  game.Step(60 * 180);
  CHECK(game.log.Count("Full hotel income") == 1);
}
