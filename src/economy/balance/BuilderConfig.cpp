/*
 * Holds the supply stations and adds up what the built ones of a hotel give. ReadAuthored comes
 * first: it fills `stations` and works out what unlocks each level. LoadRemoteConfig then swaps in
 * a remote table but carries over positions, rotations and unlock conditions by station id, so it
 * depends on that first step. The lookups hand out pointers into `stations`, which must not be
 * kept across a load.
 */
#include "economy/balance/BuilderConfig.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/HotelData.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

void UnlockConditionInfo::Describe(engine::Fields<UnlockConditionInfo>& fields) {
  fields.Add<&UnlockConditionInfo::itemId>("ItemId").Add<&UnlockConditionInfo::itemLevel>("ItemLevel");
}

// The texts are keys of the JSON document. BalanceDocuments reads RewardAmountAdditive and the
// stations' HotelId, Type and Upgrades under the same names, so a rename has to reach both.
void UpgradeInfo::Describe(engine::Fields<UpgradeInfo>& fields) {
  fields.Add<&UpgradeInfo::time>("Time")
      .Add<&UpgradeInfo::currency>("Currency")
      .Add<&UpgradeInfo::cost>("Cost")
      .Add<&UpgradeInfo::hotelLevelToUnlock>("HotelLevelToUnlock")
      .Add<&UpgradeInfo::rewardAmountAdditive>("RewardAmountAdditive")
      .Add<&UpgradeInfo::unlockCondition>("UnlockCondition");
}

void SupplyStationConfig::Describe(engine::Fields<SupplyStationConfig>& fields) {
  fields.Add<&SupplyStationConfig::id>("Id")
      .Add<&SupplyStationConfig::hotelId>("HotelId")
      .Add<&SupplyStationConfig::type>("Type")
      .Add<&SupplyStationConfig::upgrades>("Upgrades")
      .Add<&SupplyStationConfig::position>("Position")
      .Add<&SupplyStationConfig::rotation>("Rotation");
}

void BuilderConfig::Describe(engine::Fields<BuilderConfig>& fields) {
  fields.Add<&BuilderConfig::stations>("Stations");
}

namespace {

/// Stations of one kind are built in turn: the first can reach a new level once the last one has caught up with it, and
/// each of the others once the station before it has that level.
void FillConditions(SupplyStationConfig& station, int place, const std::vector<std::string>& chain) {
  for (int level = 0; level < std::ssize(station.upgrades); ++level) {
    // With stations A, B and C: A's first level is free, B's first needs A at level 1, and A's
    // second needs C at level 1. A station alone in its chain waits for itself.
    const bool isFree = place == 0 && level == 0;
    const std::string& other = place > 0 ? chain[place - 1] : chain.back();
    // The free level gets a condition too, with an empty id, because LoadRemoteConfig reports
    // levels that have none.
    station.upgrades[level].unlockCondition = {isFree ? "" : other, place > 0 ? level + 1 : level};
  }
}

// Runs inside the try of LoadRemoteConfig, so an exception from here leaves the present stations
// as they are.
void Check(const std::vector<SupplyStationConfig>& stations) {
  if (stations.empty()) throw std::runtime_error("there are none");
  for (const SupplyStationConfig& station : stations) {
    for (const UpgradeInfo& level : station.upgrades) {
      limits::kBuildMinutes.Check(level.time);
      limits::kStock.Check(level.cost);
      limits::kNumber.Check(level.hotelLevelToUnlock);
      limits::kSupplyOfStation.Check(level.rewardAmountAdditive);
    }
  }
}

}  // namespace

void BuilderConfig::ReadAuthored(const std::string& document) {
  std::string problem;
  if (!engine::FromJson(document, stations, &problem)) {
    engine::LogError("The supply stations of the game can't be read: {}", problem);
  }
  // The whole list must be read before this, as a chain is made of all stations of one hotel and
  // type, in the document's order.
  for (SupplyStationConfig& station : stations) {
    std::vector<std::string> chain;
    for (const auto* each : StationsOf(station.hotelId, station.type)) chain.push_back(each->id);
    const auto place = std::ranges::find(chain, station.id) - chain.begin();
    FillConditions(station, static_cast<int>(place), chain);
  }
}

void BuilderConfig::LoadRemoteConfig(const TessomGameConfig& config) {
  std::vector<SupplyStationConfig> remote;
  try {
    remote = engine::ParseJson<std::vector<SupplyStationConfig>>(config.BuilderConfig);
    Check(remote);
  } catch (const std::exception& error) {
    return engine::LogError("The supply stations can't be read: {}", error.what());
  }
  for (const SupplyStationConfig& authored : stations) {
    const auto found = std::ranges::find(remote, authored.id, &SupplyStationConfig::id);
    if (found == remote.end()) {
      // A station that the remote table lacks is gone afterwards, as the remote list replaces this
      // one.
      engine::LogError("Can't find station with remoteID = {}", authored.id);
      continue;
    }
    found->position = authored.position;
    found->rotation = authored.rotation;
    // Levels beyond the authored ones keep whatever condition the remote table gave them; those
    // with none lead to the log line below, but the table is still used.
    for (std::size_t i = 0; i < std::min(found->upgrades.size(), authored.upgrades.size()); ++i) {
      found->upgrades[i].unlockCondition = authored.upgrades[i].unlockCondition;
    }
  }
  const bool hasMore = std::ranges::any_of(remote, [](const SupplyStationConfig& station) {
    return std::ranges::any_of(station.upgrades, [](const UpgradeInfo& level) { return !level.unlockCondition; });
  });
  if (hasMore) engine::LogError("The remote table has more supply stations than the game knows how to open");
  stations = std::move(remote);
}

std::vector<const SupplyStationConfig*> BuilderConfig::StationsOf(HotelId hotel, SupplyType type) const {
  std::vector<const SupplyStationConfig*> found;
  for (const SupplyStationConfig& station : stations) {
    if (station.hotelId == hotel && station.type == type) found.push_back(&station);
  }
  return found;
}

const SupplyStationConfig* BuilderConfig::FindStation(const std::string& id) const {
  const auto found = std::ranges::find(stations, id, &SupplyStationConfig::id);
  return found == stations.end() ? nullptr : &*found;
}

int BuilderConfig::GetCurrentSupplyValue(const HotelData& hotel, SupplyType supplyType) const {
  int supply = 0;
  for (const SupplyStationConfig& station : stations) {
    if (station.hotelId != hotel.id || station.type != supplyType) continue;
    const auto saved =
        std::ranges::find_if(hotel.supplyStations, [&](const auto& info) { return info->id == station.id; });
    if (saved == hotel.supplyStations.end()) continue;
    // A saved level of 2 with rewards of 10, 20 and 40 gives 30. A level beyond the table counts
    // as fully built, a negative one as not built.
    const int built = std::clamp((*saved)->level, 0, static_cast<int>(station.upgrades.size()));
    for (int i = 0; i < built; ++i) supply += station.upgrades[i].rewardAmountAdditive;
  }
  return supply;
}

}  // namespace game
