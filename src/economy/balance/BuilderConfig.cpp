#include "economy/balance/BuilderConfig.h"

#include <algorithm>

#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/HotelData.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

void UnlockConditionInfo::Describe(engine::Fields<UnlockConditionInfo>& fields) {
  fields.Add<&UnlockConditionInfo::itemId>("ItemId").Add<&UnlockConditionInfo::itemLevel>("ItemLevel");
}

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

void BuilderConfig::LoadRemoteConfig(const TessomGameConfig& config) {
  std::vector<SupplyStationConfig> remote;
  std::string problem;
  if (!engine::FromJson(config.BuilderConfig, remote, &problem)) {
    engine::LogError("The supply stations can't be read: {}", problem);
    return;
  }
  for (const SupplyStationConfig& authored : stations) {
    const auto found = std::ranges::find(remote, authored.id, &SupplyStationConfig::id);
    if (found == remote.end()) {
      engine::LogError("Can't find station with remoteID = {}", authored.id);
      continue;
    }
    found->position = authored.position;
    found->rotation = authored.rotation;
    for (std::size_t i = 0; i < std::min(found->upgrades.size(), authored.upgrades.size()); ++i) {
      found->upgrades[i].unlockCondition = authored.upgrades[i].unlockCondition;
    }
  }
  stations = std::move(remote);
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
    const int built = std::clamp((*saved)->level, 0, static_cast<int>(station.upgrades.size()));
    for (int i = 0; i < built; ++i) supply += station.upgrades[i].rewardAmountAdditive;
  }
  return supply;
}

std::vector<std::string> BuilderConfig::GetAllStationsInProgressByType(const HotelData& hotel, SupplyType type) const {
  std::vector<std::string> ids;
  for (const auto& station : hotel.supplyStations) {
    const SupplyStationConfig* config = FindStation(station->id);
    const bool isBuilt = station->supplyStationState == SupplyStationState::InProgress;
    if (isBuilt && config && config->type == type) ids.push_back(station->id);
  }
  return ids;
}

}  // namespace game
