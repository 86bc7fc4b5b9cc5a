/*
 * Checks rewards on their way to the player: FromServer converts them, CheckRewards refuses bad
 * ones, WithoutOwned and InMoney change what is to be given, and Hand gives it. Cases with a
 * started game declare its temporary save folder first, so that the folder outlives the game. The
 * last two use a TestHud instead and follow money that is already in the wallet while the popup
 * and the HUD count it up.
 */
#include <doctest/doctest.h>

#include "economy/ReactiveData.h"
#include "economy/Rewards.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "tests/hotel/hud/TestHud.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using tests::TestHud;

TEST_CASE("all known rewards are handed over in the same step, and one that fails doesn't hold back the others") {
  const tests::TemporaryFolder save;
  tests::StartedGame game(save.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const float gems = The<Wallet>().GetValue(Currency::Gem);
  const Rewards rewards = {{"Gem", 20}, {"Stone", 1},     {"PlayerSkinElf", 1}, {"income_booster", 10},
                           {"Pony", 3}, {"OwnSegway", 1}, {"NoAds", 1},         {"Soft", 2}};
  // Nothing is stepped between this call and the next checks, so the rewards must be in effect as
  // soon as Hand() returns. Only the flag of the income booster is waited for, at the end.
  Hand(rewards, {.place = "test"}).Detach();
  CHECK(The<Wallet>().GetValue(Currency::Gem) == gems + 20);
  CHECK(IsSkinObtained(PlayerSkinType::PlayerSkinElf));
  CHECK(The<GameData>().GetPermanentTransport() == TransportType::Segway);
  CHECK(The<PlayerService>().TransportController().GetOverrideTime().TotalMinutes() == doctest::Approx(3));
  CHECK(game.kit.publisher.IsPremium());
  // the unknown stone, and "Soft", which `InMoney` must turn into an amount first
  CHECK(game.log.Count("was not handed over") == 2);
  CHECK(game.Until([] { return The<ReactiveData>().PremiumIncomeActive.Value(); }));
}

TEST_CASE("a player who already owns a reward is shown and given its replacement") {
  const tests::TemporaryFolder save;
  tests::StartedGame game(save.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  auto* elf = const_cast<CharacterSkinData*>(The<SkinsConfig>().GetSkinData(PlayerSkinType::PlayerSkinElf));
  REQUIRE(elf);
  elf->rewardCurrency = Currency::Gem;
  elf->rewardValue = 50;
  const Rewards rewards = {{"PlayerSkinElf", 1}, {"PlayerSkinDeer", 1}, {"Gem", 5}};
  CHECK(WithoutOwned(rewards) == rewards);
  AddObtainedSkin({PlayerSkinType::PlayerSkinElf});
  AddObtainedSkin({PlayerSkinType::PlayerSkinDeer});
  // The owned elf turns into 50 gems, which are added to the 5 already in the list. The deer is
  // owned as well and drops out without adding anything.
  CHECK(WithoutOwned(rewards) == Rewards{{"Gem", 55}});
}

TEST_CASE("money of the hotel becomes an amount, rounded as the feature wants it") {
  struct Case {
    float price, factor;
    SoftRounding rounding;
    float amount;
  };
  // Amounts are rounded to tens: 1234 * 0.5 = 617 gives 610, or 620 with `isUp`. Small ones are
  // raised to a minimum: 100 * 0.01 = 1 becomes 10 by default, and 100 * 0.5 = 50 becomes 200
  // through `least`.
  for (const Case& each : {Case{1234, 0.5f, {}, 610}, Case{1234, 0.5f, {.isUp = true}, 620}, Case{100, 0.01f, {}, 10},
                           Case{100, 0.5f, {.least = 200}, 200}}) {
    CAPTURE(each.amount);
    const Rewards money =
        InMoney({{"Dollar3", 1}, {"Soft", each.factor}}, {Currency::Dollar3, each.price}, each.rounding);
    // The 1 that was already there in Dollar3 is joined with the converted amount into a single
    // entry.
    CHECK(money == Rewards{{"Dollar3", each.amount + 1}});
  }
}

TEST_CASE("a server gives the time of vehicles in seconds, and any number for things that exist only once") {
  const tests::TemporaryFolder save;
  const tests::StartedGame game(save.path);
  const Rewards sent = {{"Gem", 20},    {"Pony", 3600}, {"Segway", 90},         {"UFO", 20},           {"Chair", 0},
                        {"NoAds", 600}, {"Premium", 0}, {"PlayerSkinElf", 100}, {"income_booster", 60}};
  // Seconds are divided by 60, so 3600 become 60 minutes and 90 become 1.5. The 20 seconds of UFO
  // would be a third of a minute and are raised to 1, while the zero of Chair stays 0. Things that
  // exist only once get 1, even if 0 was sent.
  const Rewards meant = {{"Gem", 20},    {"Pony", 60},         {"Segway", 1.5f},
                         {"UFO", 1},     {"Chair", 0},         {"NoAds", 1},
                         {"Premium", 1}, {"PlayerSkinElf", 1}, {"income_booster", 60}};
  CHECK(FromServer(sent) == meant);
}

TEST_CASE("unknown and excessive rewards from a server are refused") {
  const tests::TemporaryFolder save;
  const tests::StartedGame game(save.path);
  CHECK_NOTHROW(CheckRewards({{"Gem", 20}, {"Soft", 0.01f}, {"Pony", 10}, {"Premium", 1}}));
  // Names must match exactly, so "gem" is unknown. In the last list Gem is fine, but the 2 for
  // Premium is enough to refuse the whole list.
  for (const Rewards& bad : {Rewards{}, Rewards{{"gem", 1}}, Rewards{{"None", 1}}, Rewards{{"Gem", -1}},
                             Rewards{{"Soft", 1000}}, Rewards{{"Gem", 5}, {"Premium", 2}}}) {
    CHECK_THROWS(CheckRewards(bad));
  }
}

TEST_CASE("claimed money flies from its cell to its counter, which starts at what was there before") {
  TestHud game;
  game.Set(Currency::Gem, 30);       // 10 before, 20 granted
  game.Set(Currency::Dollar, 1200);  // `overrideStartValues` says that it was 700
  GrantedRewards rewards;
  rewards.overrideStartValues = {{Currency::Dollar, 700}};
  rewards.rewards = {{"Dollar", 500}, {"Gem", 20}, {"Token", 0}};
  const auto claimed = Ask(rewards);
  PopupBase& popup = game.OpenPopup();
  const auto& panel = popup.GetNode().Find("Balances")->Need<TopPanel>();
  // Gem has no entry in `overrideStartValues`, so its counter starts at the balance less the
  // reward: 30 - 20 = 10.
  CHECK(panel.CounterOf(Currency::Gem)->amount->text == "10");
  CHECK(panel.CounterOf(Currency::Dollar)->amount->text == "700");

  auto& button = popup.GetNode().Find("Card/Content/Claim")->Need<engine::Button>();
  button.onClick.Raise();
  // A second click while the first claim is under way must not count the reward again.
  button.onClick.Raise();
  // doctest runs the case from the top for each SUBCASE, so the checks after them apply to both
  // endings: closing the popup early also has to complete the claim with true.
  SUBCASE("all icons land") {
    REQUIRE(game.run.Until("all has landed", 200, [&] { return claimed.IsSet(); }));
    CHECK(panel.CounterOf(Currency::Gem)->amount->text == "30");
    CHECK(panel.CounterOf(Currency::Dollar)->amount->text == "1.2K");
  }
  SUBCASE("the popup is closed before they land") { game.Popups().CloseAll(); }
  game.Step(200);
  REQUIRE(claimed.IsSet());
  CHECK(claimed.Value());
  CHECK(game.Popups().ActivePopups().empty());
  CHECK(game.Balance(Currency::Gem) == 30);
}

TEST_CASE("when a popup is closed from outside, the HUD shows the money that the popup still had to count") {
  TestHud game;
  game.Set(Currency::Gem, 10);
  The<Wallet>().Accrue({Currency::Gem, 20}, {.fliesLater = true});
  // This is a reference, so the last check reads the text that the counter shows by then.
  const std::string& shown = game.hud->TopPanel().CounterOf(Currency::Gem)->amount->text;
  CHECK(shown != "30");
  Ask(GrantedRewards{.rewards = {{"Gem", 20}}});
  game.OpenPopup();
  game.Popups().CloseAll();
  game.Step(60);
  CHECK(shown == "30");
}
