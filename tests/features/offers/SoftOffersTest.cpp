/*
 * Checks the offers that sell money for gems: their price, their remote tables, when they come
 * before the player, and how they are saved. The tests with a Player set the wallet and then earn
 * gems, which is what prompts an offer, and let time pass by Skip for the clock and Step for
 * frames. The popup on top is then read or clicked. Restarts are played by Players that follow
 * each other on one folder.
 */
#include "features/offers/soft/SoftOfferPopup.h"

#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/ui/Button.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TestRun.h"
#include "ui/UIController.h"

using namespace game;
using namespace game::offers;

namespace {

/// The first hotel, with a room for 30 to buy.
struct Player : tests::StartedGame {
  explicit Player(const std::filesystem::path& saves = {}) : StartedGame(saves) {
    // Set before the first frames run, so the hotel is already furnished when it opens.
    furnished = {HotelId::Hotel_1};
    kit.adverts.isOnline = false;  // no offers come for a while after an advert
    REQUIRE(Until([&] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without tutorials
    Have(0, 0);
  }
  // Sets the amounts outright, while the tests earn gems through Accrue; only the latter counts as
  // income.
  void Have(float dollars, float gems) {
    The<Wallet>().SetValue(Currency::Dollar, dollars);
    The<Wallet>().SetValue(Currency::Gem, gems);
  }
  // The last active popup is the one on top; null when none is open.
  PopupBase* Open() const {
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    return open.empty() ? nullptr : open.back().Get();
  }
};

// Fills once before the change and once after it, so the change meets a config that has been
// through FillRemote, and only the fields it touches differ.
SoftOfferData WithRemote(const std::function<void(TessomGameConfig&)>& change) {
  SoftOfferData data;
  TessomGameConfig remote;
  data.FillRemote(remote);
  change(remote);
  data.FillRemote(remote);
  return data;
}

}  // namespace

TEST_CASE("a pack costs its price less the discount, in whole gems, and never nothing") {
  // 45 less a tenth is 40.5 and gives 40, while 55 less a tenth is 49.5 and gives 50: a half goes
  // to the even number. By the same rule 0.5 would be 0, which is raised to 1.
  CHECK(SoftOffer{{}, 45, 0.1f}.ToPay() == 40);
  CHECK(SoftOffer{{}, 55, 0.1f}.ToPay() == 50);
  CHECK(SoftOffer{{}, 100, 0}.ToPay() == 100);
  CHECK(SoftOffer{{}, 1, 0.5f}.ToPay() == 1);
}

TEST_CASE("a broken remote table of the money packs doesn't affect the others") {
  const tests::TestRun run;
  const auto broken = WithRemote([](TessomGameConfig& remote) {
    remote.softOfferPrice = R"({"sMultiplier": "3", "mMultiplier": "12"})";  // the large one would give nothing
    remote.softOfferDiscount = "[{";
    remote.softOffersPricesInHard = R"([{"Size": "1", "Price": {"currency": 4, "value": 12}}])";
    remote.softOfferTriggerInfo = "nonsense";
  });
  // Not the 3 from the table: since its large pack is unusable, the small one isn't taken from it
  // either.
  CHECK(broken.packs[0].multiplier == 2);
  CHECK(broken.packs[2].multiplier == WithRemote([](TessomGameConfig&) {}).packs[2].multiplier);
  CHECK(broken.packs[0].discounts.size() == 4);
  // The table of gem prices names one size only, and that is enough: the small pack takes its 12
  // and the large one keeps its 100.
  CHECK(broken.packs[0].price == Price{Currency::Gem, 12});
  CHECK(broken.packs[2].price == Price{Currency::Gem, 100});
  CHECK(broken.timings.cooldownAfterDecline == 600);
}

// An offer needs three things here: some time in the game, little money and enough gems. The test
// takes away one at a time, so the last attempt fails only because of the pause after an offer.
// Both subcases share the steps before and after them.
TEST_CASE("a player who lacks money but has gems is offered money, and isn't asked again right afterwards") {
  Player player;
  const auto earnGems = [&](float amount) { The<Wallet>().Accrue({Currency::Gem, amount}, {.place = "test"}); };
  earnGems(50);
  player.Step(600);
  CHECK(!player.Open());  // he has only just begun
  player.Skip(engine::TimeSpan::FromMinutes(15));
  player.Have(1e6, 0);
  earnGems(50);
  player.Step(600);
  CHECK(!player.Open());  // he is rich
  // With what is earned next he has 53 gems and no money.
  player.Have(0, 3);
  earnGems(50);
  REQUIRE(player.Until([&] { return dynamic_cast<SoftOfferPopup*>(player.Open()); }));
  player.Step(60);

  // A copy, so that price and reward can still be compared after the purchase.
  const SoftOffer offer = The<SoftOfferService>().Find(SoftOfferSize::S);
  REQUIRE(offer.reward.value > 0);
  auto& small = player.Open()->GetNode().Find("Card/Content/Packs/Small/Price/Buy")->Need<engine::Button>();
  SUBCASE("the gems were spent meanwhile") {
    // The popup was opened for 53 gems and now meets a single one. The click must leave the wallet
    // as it is and lead to the shop, and the offer comes back once that is closed.
    player.Have(0, 1);
    small.onClick.Raise();
    CHECK(The<Wallet>().GetValue(Currency::Gem) == 1);
    CHECK(The<Wallet>().GetValue(Currency::Dollar) == 0);
    const auto isShopOpen = [&] { return player.Open() && player.Open()->PopupType() == PopupType::InAppPopup; };
    REQUIRE(player.Until(isShopOpen));  // where he can buy more gems
    player.Step(60);
    player.Open()->Close();
    REQUIRE(player.Until([&] { return dynamic_cast<SoftOfferPopup*>(player.Open()); }));
    player.Step(60);
  }
  SUBCASE("with just enough") {
    player.Have(0, static_cast<float>(offer.ToPay()));
    small.onClick.Raise();
    // No frame runs between click and check: the wallet changes at once, the present is shown
    // later.
    CHECK(The<Wallet>().GetValue(Currency::Gem) == 0);
    CHECK(The<Wallet>().GetValue(Currency::Dollar) == offer.reward.value);
    REQUIRE(player.Until([&] { return dynamic_cast<RewardClaimPopup*>(player.Open()); }));
    player.Open()->Close();
    player.Step(60);
    CHECK(!player.Open());
  }
  player.Have(0, 3);
  // The offer is still open after the first subcase only; closing it there declines it.
  if (player.Open()) player.Open()->Close();
  player.Step(60);
  player.Skip(engine::TimeSpan::FromMinutes(3));
  // The same wallet and the same income that brought the offer before, now three minutes after it
  // was closed.
  earnGems(50);
  player.Step(600);
  CHECK(!player.Open());
}

TEST_CASE("packs outlive a restart, and a saved text that can't be read is kept aside") {
  const tests::TemporaryFolder saves;
  float reward = 0;
  {
    // Each Player lives in its own block, so a game is gone before the next one opens the folder.
    Player player(saves.path);
    player.Step(120);
    reward = The<SoftOfferService>().Find(SoftOfferSize::M).reward.value;
    CHECK(reward > 0);
    player.Hotels().SaveNow();
  }
  {
    Player player(saves.path);
    CHECK(The<SoftOfferService>().Find(SoftOfferSize::M).reward.value == reward);
    // Read before any further frame, so this is what was saved: the same packs, with no more than
    // an hour left.
    CHECK(The<SoftOfferService>().LeftTime().TotalMinutes() <= 60);
    player.Skip(engine::TimeSpan::FromDays(365));  // somebody set the date, and sets it back
    player.Step(120);
  }
  {
    Player player(saves.path);
    player.Step(120);
    // The new game starts at the usual date again, a year before the one just played. Time left
    // that was reckoned from the later date would be far more than an hour.
    CHECK(The<SoftOfferService>().LeftTime().TotalMinutes() <= 60);
    CloudPlayerPrefs::SetString("CurrentSoftOffer", "{broken");
    player.Hotels().SaveNow();
  }
  std::filesystem::remove(saves.path / "preferences.json.last");  // it would be used instead
  Player player(saves.path);
  player.Step(120);
  // The packs made anew give the same reward as those that were lost.
  CHECK(The<SoftOfferService>().Find(SoftOfferSize::M).reward.value == reward);
  CHECK(CloudPlayerPrefs::GetString("CurrentSoftOffer_unreadable") == "{broken");
}
