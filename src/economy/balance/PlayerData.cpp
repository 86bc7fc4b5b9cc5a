/*
 * Binds the character's stats, abilities and level upgrades to their JSON names, replaces part of
 * them with remote values and answers questions about levels. `FillRemoteBalance` parses remote
 * rows into the private `Remote...` structs, and `ToUpgrade` checks and converts them to the types
 * that the rest uses. It needs `abilityInfos` to be filled beforehand, since it overrides values
 * in existing levels and adds none. Levels index `playerLevelUpgradeInfos` from 0, and a remote
 * update replaces that vector, so pointers into it don't outlive the update.
 */
#include "economy/balance/PlayerData.h"

#include <algorithm>
#include <stdexcept>

#include "core/Collections.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "engine/data/Records.h"

namespace game {

namespace {

struct RemoteStatInfo {
  PlayerStatsType statType = PlayerStatsType::None;
  float statValue = 0;
  static void Describe(engine::Fields<RemoteStatInfo>& fields) {
    fields.Add<&RemoteStatInfo::statType>("statType").Add<&RemoteStatInfo::statValue>("statValue");
  }
};

// The remote form of an upgrade differs from `PlayerLevelUpgradeInfo`: other key names, and a bare
// number as the price, which `ToUpgrade` turns into tokens.
struct RemoteUpgradeInfo {
  std::vector<RemoteStatInfo> stats;
  std::vector<PlayerAbilityType> abilities;
  float price = 0;
  static void Describe(engine::Fields<RemoteUpgradeInfo>& fields) {
    fields.Add<&RemoteUpgradeInfo::stats>("stats")
        .Add<&RemoteUpgradeInfo::abilities>("abilities")
        .Add<&RemoteUpgradeInfo::price>("price");
  }
};

PlayerLevelUpgradeInfo ToUpgrade(const RemoteUpgradeInfo& remote) {
  PlayerLevelUpgradeInfo upgrade;
  for (const RemoteStatInfo& stat : remote.stats) {
    // Refuses both `None` and a value that has no name in the enum. The message prints the number,
    // as there may be no name to show.
    if (stat.statType == PlayerStatsType::None || engine::ToName(stat.statType).empty()) {
      throw std::runtime_error(fmt::format("{} is no stat", static_cast<int>(stat.statType)));
    }
    limits::kStat.Check(stat.statValue);
    // `emplace_back` returns the new stat, so its value is set in place.
    upgrade.stats.emplace_back(stat.statType).OverrideValue(stat.statValue);
  }
  limits::kTokens.Check(remote.price);
  upgrade.unlockedAbilities = remote.abilities;
  upgrade.upgradeCost = {game::Currency::Token, remote.price};
  return upgrade;
}

}  // namespace

void PlayerLevelUpgradeInfo::Describe(engine::Fields<PlayerLevelUpgradeInfo>& fields) {
  fields.Add<&PlayerLevelUpgradeInfo::stats>("stats")
      .Add<&PlayerLevelUpgradeInfo::unlockedAbilities>("unlockedAbilities")
      .Add<&PlayerLevelUpgradeInfo::upgradeCost>("upgradeCost");
}

void AbilityInfoByLevel::Describe(engine::Fields<AbilityInfoByLevel>& fields) {
  fields.Add<&AbilityInfoByLevel::stats>("stats")
      .Add<&AbilityInfoByLevel::icon>("icon")
      .Add<&AbilityInfoByLevel::iconBackground>("iconBackground")
      .Add<&AbilityInfoByLevel::descriptionFormat>("descriptionFormat")
      .Add<&AbilityInfoByLevel::name>("name")
      .Add<&AbilityInfoByLevel::description>("description")
      .Add<&AbilityInfoByLevel::applyVfx>("applyVfx")
      .Add<&AbilityInfoByLevel::useVfx>("useVfx")
      .Add<&AbilityInfoByLevel::useSound>("useSound");
}

void PlayerAbilityInfo::Describe(engine::Fields<PlayerAbilityInfo>& fields) {
  fields.Add<&PlayerAbilityInfo::ability>("ability")
      .Add<&PlayerAbilityInfo::statsByLevel>("statsByLevel")
      .Add<&PlayerAbilityInfo::useVfx>("useVfx");
}

void StatsVisualInfo::Describe(engine::Fields<StatsVisualInfo>& fields) {
  fields.Add<&StatsVisualInfo::type>("type")
      .Add<&StatsVisualInfo::mainIcon>("mainIcon")
      .Add<&StatsVisualInfo::mainIconBack>("mainIconBack")
      .Add<&StatsVisualInfo::rewardIcon>("rewardIcon")
      .Add<&StatsVisualInfo::rewardIconBack>("rewardIconBack")
      .Add<&StatsVisualInfo::description>("description")
      .Add<&StatsVisualInfo::descriptionFormat>("descriptionFormat");
}

void PlayerMigrationSettings::Describe(engine::Fields<PlayerMigrationSettings>& fields) {
  fields.Add<&PlayerMigrationSettings::hotelsLevel>("hotelsLevel")
      .Add<&PlayerMigrationSettings::playerLevel>("playerLevel");
}

void PlayerData::Describe(engine::Fields<PlayerData>& fields) {
  fields.Add<&PlayerData::baseStats>("baseStats")
      .Add<&PlayerData::playerLevelUpgradeInfos>("playerLevelUpgradeInfos")
      .Add<&PlayerData::abilityInfos>("abilityInfos")
      .Add<&PlayerData::statsVisualInfo>("statsVisualInfo")
      .Add<&PlayerData::statsShownInMainUi>("statsShownInMainUi")
      .Add<&PlayerData::migrationSetting>("migrationSetting");
}

void PlayerData::FillRemoteBalance(const std::string& configs) {
  Attempt("Exception deserializing stats values: ", [&] {
    // The outer JSON is a list of strings, each of which is a JSON document of its own and is
    // parsed again: upgrades, then abilities, then migrations. `at` throws when one of the three
    // is absent.
    const auto documents = engine::ParseJson<std::vector<std::string>>(configs);
    const auto upgrades = engine::ParseJson<std::vector<RemoteUpgradeInfo>>(documents.at(0));
    const auto abilities =
        engine::ParseJson<engine::OrderedMap<PlayerAbilityType, std::vector<float>>>(documents.at(1));
    const auto migrations = engine::ParseJson<engine::OrderedMap<int, int>>(documents.at(2));

    // These checks run before the first write, so an ability value or player level out of range
    // throws while the data is still as it was.
    for (const auto& [ability, values] : abilities) {
      for (const float value : values) limits::kAbility.Check(value);
    }
    for (const auto& [hotelsLevel, playerLevel] : migrations) {
      limits::kHotelLevel.Check(playerLevel);
    }
    for (PlayerAbilityInfo& info : abilityInfos) {
      const std::vector<float>* values = abilities.Find(info.ability);
      // An ability that the remote document doesn't mention keeps its authored values.
      if (!values) continue;
      for (std::size_t level = 0; level < info.statsByLevel.size(); ++level) {
        // Only the first stat of each level is overridden. The list needs a value for each
        // authored level, or `at` throws; surplus values are ignored.
        info.statsByLevel[level].stats.at(0).OverrideValue(values->at(level));
      }
    }
    // Built aside, so that an upgrade refused by `ToUpgrade` leaves the old list of levels whole.
    std::vector<PlayerLevelUpgradeInfo> levels;
    std::ranges::transform(upgrades, std::back_inserter(levels), ToUpgrade);
    playerLevelUpgradeInfos = std::move(levels);
    // The remote table replaces the authored one instead of being merged with it.
    migrationSetting.clear();
    for (const auto& [hotelsLevel, playerLevel] : migrations) migrationSetting.push_back({hotelsLevel, playerLevel});
  });
}

std::vector<PlayerLevelUpgradeInfo> PlayerData::GetUpgradesForLevelsRange(int startLevel, int endLevel) const {
  // `endLevel` is inclusive, hence the + 1, and is cut to the upgrades that exist. With 10
  // upgrades, the range from 8 to 12 gives the entries 8 and 9, and one that starts at 10 is
  // empty. `startLevel` must not be negative.
  const int end = std::min(endLevel + 1, UpgradesCount());
  if (end <= startLevel) return {};
  return {playerLevelUpgradeInfos.begin() + startLevel, playerLevelUpgradeInfos.begin() + end};
}

// The entry at index `level` is the step up from that level, so level 0 gets the first one. Null
// means that no upgrade is left.
const PlayerLevelUpgradeInfo* PlayerData::GetNextUpgradeForLevel(int level) const {
  return level < UpgradesCount() ? &playerLevelUpgradeInfos[level] : nullptr;
}

// An empty result means that there is nothing left to buy, which differs from a price of 0, a
// value that the remote limits allow.
std::optional<Price> PlayerData::GetUpgradePriceForLevel(int level) const {
  const PlayerLevelUpgradeInfo* next = GetNextUpgradeForLevel(level);
  return next ? std::optional(next->upgradeCost) : std::nullopt;
}

const PlayerAbilityInfo* PlayerData::GetAbilityInfo(PlayerAbilityType type) const {
  return FindRow<&PlayerAbilityInfo::ability>(abilityInfos, type);
}

const StatsVisualInfo* PlayerData::GetStatVisualInfo(PlayerStatsType type) const {
  return FindRow<&StatsVisualInfo::type>(statsVisualInfo, type);
}

// Returns the index of the upgrade that unlocks the ability for the `level`-th time, counted from
// 1.
int PlayerData::GetAbilityUnlockLevel(PlayerAbilityType type, int level) const {
  for (int i = 0; i < UpgradesCount() && level > 0; ++i) {
    // `level` drops only at entries that contain the ability, and by one even if an entry lists it
    // twice. If entries 2, 5 and 9 unlock it, level 2 drops to 1 at entry 2 and to 0 at entry 5,
    // which is returned.
    if (std::ranges::count(playerLevelUpgradeInfos[i].unlockedAbilities, type) > 0 && --level == 0) return i;
  }
  // Reached when the ability is unlocked fewer times than asked, or when `level` is 0 or less from
  // the start.
  return -1;
}

}  // namespace game
