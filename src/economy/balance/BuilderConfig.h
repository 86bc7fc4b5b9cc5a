#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Currency.h"
#include "economy/SupplyType.h"
#include "engine/data/Fields.h"

namespace game {
struct HotelData;
struct TessomGameConfig;

/// Another station that has to reach a level first.
struct UnlockConditionInfo {
  std::string itemId;
  int itemLevel = 0;
  static void Describe(engine::Fields<UnlockConditionInfo>& fields);
};

/// What it takes to build one level of a station, and what that gives.
struct UpgradeInfo {
  float time = 0;  // minutes
  game::Currency currency = game::Currency::Dollar;
  float cost = 0;
  int hotelLevelToUnlock = 0;
  int rewardAmountAdditive = 0;  // what it adds to the supply
  std::optional<UnlockConditionInfo> unlockCondition;
  static void Describe(engine::Fields<UpgradeInfo>& fields);
};

struct SupplyStationConfig {
  std::string id;
  HotelId hotelId = HotelId::None;
  SupplyType type = SupplyType::None;
  std::vector<UpgradeInfo> upgrades;
  engine::vec3 position{0};
  engine::quat rotation{1, 0, 0, 0};
  static void Describe(engine::Fields<SupplyStationConfig>& fields);
};

/// The supply stations of all hotels.
struct BuilderConfig {
  std::vector<SupplyStationConfig> stations;
  static void Describe(engine::Fields<BuilderConfig>& fields);

  /// Reads the game's own table, and derives from its order which station unlocks which.
  void ReadAuthored(const std::string& document);
  /// Replaces the stations with those of the remote table, but keeps the authored positions and unlock conditions. A
  /// level without a condition is never built. A table that is empty or can't be read changes nothing.
  void LoadRemoteConfig(const TessomGameConfig& config);

  /// In the order of the table.
  std::vector<const SupplyStationConfig*> StationsOf(HotelId hotel, SupplyType type) const;
  const SupplyStationConfig* FindStation(const std::string& id) const;
  /// What the built stations of a hotel provide.
  int GetCurrentSupplyValue(const HotelData& hotel, SupplyType supplyType) const;
};

}  // namespace game
