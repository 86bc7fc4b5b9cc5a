/*
 * Checks the arithmetic of stats and the reading of the balance table that makes the character
 * grow. The first test builds single stats and adds and removes modifiers by source. The other two
 * pass documents to PlayerData::FillRemoteBalance, which writes over data already there: first the
 * default document over the asset, then small handmade ones over known values, so that what was
 * replaced and what was kept can be told apart.
 */
#include "hotel/player/PlayerStats.h"

#include <doctest/doctest.h>

#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/PlayerData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "tests/support/TestRun.h"

using namespace game;

TEST_CASE("modifiers add to a stat until their source takes them away") {
  constexpr StatBase::Source kLevels = 1, kVehicle = 2;
  const auto speed = StatsFabric::CreateStat({PlayerStatsType::Speed, 5});
  // The same source may add the same modifier twice, and both count. Percentages are summed before
  // they are applied: 5 * (1 + 0.01 + 0.01 + 0.2) = 6.1, whereas multiplying one by one would give
  // about 6.12.
  speed->AddModifier(kLevels, {PlayerStatsType::Speed, 1}, false);
  speed->AddModifier(kLevels, {PlayerStatsType::Speed, 1}, false);
  speed->AddModifier(kVehicle, {PlayerStatsType::Speed, 20}, true);
  CHECK(speed->GetValue() == doctest::Approx(6.1));
  // The flag says whether modifiers added with true are counted too: 0.02 without the vehicle's 20
  // percent, 0.22 with it.
  CHECK(speed->GetAddedValue(false) == doctest::Approx(0.02));
  CHECK(speed->GetAddedValue(true) == doctest::Approx(0.22));
  // Takes away both modifiers of this source, which leaves 5 * 1.2 = 6.
  speed->RemoveModifier(kLevels);
  CHECK(speed->GetValue() == doctest::Approx(6));
  speed->RemoveModifier(kVehicle);
  CHECK(speed->GetValue() == 5);

  const auto items = StatsFabric::CreateStat({PlayerStatsType::ItemsInHands, 3});  // counted in items, not in percent
  items->AddModifier(kLevels, {PlayerStatsType::ItemsInHands, 1}, false);
  items->AddModifier(kVehicle, {PlayerStatsType::ItemsInHands, 1}, false);
  CHECK(items->GetValue() == 5);
  CHECK(items->GetAddedValue(false) == 2);
}

TEST_CASE("the remote table says how the character grows") {
  const tests::TestRun run;
  PlayerData data;
  run.app.assets.Read("PlayerData", data);
  data.FillRemoteBalance(game::DefaultDocument("playerUpgradesInfo"));
  REQUIRE(run.log.CountErrors() == 0);
  REQUIRE(data.UpgradesCount() == 49);
  CHECK(data.GetUpgradePriceForLevel(0) == game::Price{game::Currency::Token, 0});
  CHECK(data.GetUpgradePriceForLevel(48) == game::Price{game::Currency::Token, 292});
  // Levels count from 0, so 48 is the last of the 49, and past it there is no price.
  CHECK(!data.GetUpgradePriceForLevel(49));
  CHECK(data.GetUpgradesForLevelsRange(3, 2).empty());
  // The range is cut at the last level, leaving 47 and 48.
  CHECK(data.GetUpgradesForLevelsRange(47, 60).size() == 2);
  CHECK(data.GetUpgradesForLevel(3).size() == 3);
  CHECK(data.GetAbilityUnlockLevel(PlayerAbilityType::TipsIncome, 2) == 15);
  // Levels of an ability count from 1 to 3, so both 4 and 0 give -1.
  CHECK(data.GetAbilityUnlockLevel(PlayerAbilityType::TipsIncome, 4) == -1);
  CHECK(data.GetAbilityUnlockLevel(PlayerAbilityType::TipsIncome, 0) == -1);
  CHECK(data.migrationSetting.size() == 34);
  for (const PlayerAbilityInfo& ability : data.abilityInfos) CHECK(ability.statsByLevel.size() == 3);
}

TEST_CASE("each part of a remote table is taken whole or not at all") {
  struct Case {
    std::string name, document;
    int upgrades, migrations, errors;
    float tips;
  };
  const std::string level = R"({\"stats\":[{\"statType\":1,\"statValue\":2}],\"abilities\":[],\"price\":\"12\"})";
  const std::string unknown = R"({\"stats\":[{\"statType\":9,\"statValue\":2}],\"price\":3})";
  // A document is an array of three strings that hold JSON themselves: upgrades, ability values
  // and migrations. The data starts with 2 upgrades, 1 migration and tips of 10, so those numbers
  // mean that a part was kept. Bad upgrades still let the tips of 35 in, while bad ability values
  // leave all three parts as they were.
  const Case cases[] = {
      {"well", R"(["[)" + level + R"(]","{\"TipsIncome\":[35]}","{}"])", 1, 0, 0, 35},
      {"no document", "", 2, 1, 1, 10},
      {"an unknown stat", R"(["[)" + level + "," + unknown + R"(]","{\"TipsIncome\":[35]}","{}"])", 2, 1, 1, 35},
      {"too few values", R"(["[)" + level + R"(]","{\"TipsIncome\":[]}","{}"])", 2, 1, 1, 10},
      {"a document is missing", R"(["[)" + level + R"(]","{\"TipsIncome\":[35]}"])", 2, 1, 1, 10},
  };
  for (const Case& test : cases) {
    CAPTURE(test.name);
    // A new capture for each case, so that errors of earlier ones aren't counted.
    const engine::LogCapture log;
    PlayerData data;
    data.playerLevelUpgradeInfos.resize(2);
    data.migrationSetting = {{14, 3}};
    data.abilityInfos = {{PlayerAbilityType::TipsIncome, {{.stats = {{PlayerStatsType::TipsIncome, 10}}}}}};
    data.FillRemoteBalance(test.document);
    CHECK(data.UpgradesCount() == test.upgrades);
    CHECK(static_cast<int>(data.migrationSetting.size()) == test.migrations);
    CHECK(data.abilityInfos[0].statsByLevel[0].stats[0].value == test.tips);
    CHECK(log.Count("Exception deserializing stats values: ") == test.errors);
    // The price is written as the text "12" and must arrive as a number.
    if (test.errors == 0) CHECK(data.GetUpgradePriceForLevel(0)->value == 12);
  }
}
