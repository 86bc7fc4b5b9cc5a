/*
 * Buys one upgrade with gems and copies the save folder at twenty moments, six steps apart, while
 * the purchase plays out. A new game is then started from each copy and must show the upgrade at
 * level 1 and 47 gems left. So a save that holds the payment without the upgrade, or the upgrade
 * without the payment, fails the test.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "engine/prefs/Preferences.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/StartedGame.h"

using namespace game;

namespace {

constexpr int kMoments = 20, kGems = 50, kPrice = 3;
constexpr auto kBought = "Zone_1.Cleaner";

std::unique_ptr<tests::StartedGame> Start(const std::filesystem::path& save) {
  auto game = std::make_unique<tests::StartedGame>(save, R"({"initialCurrenciesAmount": "{\"Gem\": 50}"})");
  game->furnished = {HotelId::Hotel_1};
  REQUIRE(game->Until([&] { return game->IsPlaying(); }));
  return game;
}

}  // namespace

TEST_CASE("an upgrade bought with gems is there and paid once, whenever the game ends during the camera's flight") {
  const tests::TemporaryFolder folder;
  {
    const auto game = Start(folder.path / "played");
    BaseUpgrader* cleaner = FindUpgrader(game->Session(), kBought);
    REQUIRE(cleaner->Level() == 0);
    cleaner->activateZone->OnUnlockZoneOfferClick(kPrice);
    for (int moment = 0; moment < kMoments; ++moment) {
      // The first copy is taken right after the click, before any step. Saving first makes each
      // copy hold the state of its own moment.
      game->Hotels().SaveNow();
      std::filesystem::copy(folder.path / "played", folder.path / std::to_string(moment),
                            std::filesystem::copy_options::recursive);
      game->Step(6);
    }
    CHECK(cleaner->Level() == 1);  // the flight has ended
  }
  for (int moment = 0; moment < kMoments; ++moment) {
    CAPTURE(moment);
    const auto game = Start(folder.path / std::to_string(moment));
    CHECK(FindUpgrader(game->Session(), kBought)->Level() == 1);
    CHECK(The<Wallet>().GetValue(Currency::Gem) == kGems - kPrice);
  }
}
