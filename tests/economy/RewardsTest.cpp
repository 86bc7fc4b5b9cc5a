#include <doctest/doctest.h>

#include "economy/RewardParserUtil.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"
#include "tests/hotel/hud/TestHud.h"

using namespace game;
using tests::TestHud;

TEST_CASE("rewards are made from their ids, and back") {
  const engine::LogCapture log;
  for (const std::string id : {"Gem", "None", "NoAds", "Premium", "Pro"}) {
    CAPTURE(id);
    const auto reward = RewardParserUtil::GetRewardByStringID(id);
    REQUIRE(reward);
    CHECK(reward->GetBaseRewardID() == id);
    CHECK(reward->HasSameType(*reward->Clone()) == (id != "None"));
  }
  CHECK(log.CountErrors() == 0);
  for (const std::string id : {"gem", "Bundle", "income_booster", ""}) {
    CAPTURE(id);
    CHECK(!RewardParserUtil::GetRewardByStringID(id));
  }
  CHECK(log.Count("Can't parse Reward with key: ") == 4);
  CHECK_THROWS(RewardParserUtil::GetBaseRewardFromPrice({{Currency::Gem, 1}, {Currency::Gem, 2}}));
}

TEST_CASE("claimed money flies from its cell to its counter, which starts at what was there before") {
  TestHud game;
  game.Set(Currency::Gem, 30);       // 10 before, 5 and 15 granted
  game.Set(Currency::Dollar, 1200);  // said to have been 700
  GrantedRewards rewards;
  rewards.overrideStartValues = {{Currency::Dollar, 700}};
  rewards.rewardList["money"] = std::make_shared<RewardCurrency>(Currency::Dollar, 500.0f);
  rewards.rewardList["first"] = std::make_shared<RewardCurrency>(Currency::Gem, 5.0f);
  rewards.rewardList["second"] = std::make_shared<RewardCurrency>(Currency::Gem, 15.0f);
  rewards.rewardList["nothing"] = std::make_shared<RewardCurrency>(Currency::Token, 0.0f);
  const auto claimed = Ask(rewards);
  PopupBase& popup = game.OpenPopup();
  const auto& panel = popup.GetNode().Find("Balances")->Need<TopPanel>();
  CHECK(panel.CounterOf(Currency::Gem)->amount->text == "10");
  CHECK(panel.CounterOf(Currency::Dollar)->amount->text == "700");

  auto& button = popup.GetNode().Find("Card/Content/Claim")->Need<engine::Button>();
  button.onClick.Raise();
  button.onClick.Raise();
  SUBCASE("to the end") {
    REQUIRE(game.run.Until("all has landed", 200, [&] { return claimed.IsSet(); }));
    CHECK(panel.CounterOf(Currency::Gem)->amount->text == "30");
    CHECK(panel.CounterOf(Currency::Dollar)->amount->text == "1.2K");
  }
  SUBCASE("unless the popup is closed before") { game.Popups().CloseAll(); }
  game.Step(200);
  REQUIRE(claimed.IsSet());
  CHECK(claimed.Value());
  CHECK(game.Popups().ActivePopups().empty());
  CHECK(game.Balance(Currency::Gem) == 30);
}
