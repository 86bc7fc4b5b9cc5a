/*
 * Works out how much water and electricity a hotel's progress calls for, and upgrades its stations
 * until they give it. `FindHighestNeeds` reads the needs from the balance, and `CatchUpStations`
 * takes such amounts and handles one type after the other. Which station may rise is left to
 * `FindNextLevel`, so the usual conditions hold here too.
 */
#include "economy/progress/SupplyCatchUp.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/SupplyStations.h"
#include "engine/base/Log.h"

namespace game {

namespace {

// Keeps the larger amount for each type: needs of 5 and then 3 leave 5.
void RaiseTo(RequiredSupply& required, const std::vector<ResourceAmount>& needs) {
  for (const ResourceAmount& need : needs) required[need.type] = std::max(required[need.type], need.amount);
}

RequiredSupply HighestOfPrestige(const ResourceInfoByPrestige& needs) {
  RequiredSupply highest = {{SupplyType::Water, 0}, {SupplyType::Electricity, 0}};
  for (const auto& item : needs.infos) {
    for (const auto& level : item.conditions) RaiseTo(highest, level.infos);
  }
  return highest;
}

// Gives a count of levels, used as the end of a loop. Objects without a level of their own count
// as 1, so that their level 0 is still looked up.
int UnlockedLevelOf(const std::string& id, const HotelData& hotel, const RemoteData& balance) {
  if (const auto* room = hotel.GetRoomUpgrades(id)) return room->roomLevel;
  if (const auto* cleaner = hotel.GetCleanerUpgrades(id)) return cleaner->level;
  if (const auto* supplier = hotel.GetSupplierUpgrades(id)) return supplier->level;
  const bool isReception = balance.KindOf(id) == UpgradeEventType::Reception;
  return isReception ? static_cast<int>(hotel.unlockConcierge.size()) : 1;
}

/// Upgrades one station after the other, for as long as the rooms need more.
void CatchUp(HotelData& hotel, SupplyType type, int required, const game::BuilderConfig& config) {
  // The supply is measured again after each upgrade, because one may be enough. The search starts
  // at the front each time, so the first open station in the configuration rises until it is no
  // longer open. With none open, the need stays unmet.
  while (config.GetCurrentSupplyValue(hotel, type) < required) {
    const auto station = std::ranges::find_if(config.stations, [&](const SupplyStationConfig& each) {
      return each.hotelId == hotel.id && each.type == type && FindNextLevel(each, hotel) == NextLevel::Open;
    });
    if (station == config.stations.end()) return;
    hotel.LevelUpSupplyStation(station->id);
    engine::LogInfo("Upgraded station: {}", station->id);
  }
}

}  // namespace

RequiredSupply FindHighestNeeds(const HotelData& hotel, const RemoteData& balance) {
  RequiredSupply required = {{SupplyType::Water, 0}, {SupplyType::Electricity, 0}};
  for (int prestige = 0; prestige < hotel.prestigeLevel; ++prestige) {
    const auto needs = std::ranges::find(balance.resourcesConditions, prestige, &ResourceInfoByPrestige::prestige);
    if (needs != balance.resourcesConditions.end()) required = HighestOfPrestige(*needs);
  }
  // Of the current prestige, only unlocked objects count, and only the levels they have reached: a
  // room at level 3 brings in the needs of levels 0, 1 and 2.
  for (const std::string& id : hotel.unlockItems) {
    for (int level = 0; level < UnlockedLevelOf(id, hotel, balance); ++level) {
      if (const auto* needs = balance.FindResources(hotel.prestigeLevel, id, level)) RaiseTo(required, needs->infos);
    }
  }
  return required;
}

bool CatchUpStations(HotelData& hotel, const RequiredSupply& required) {
  const bool isRequired = std::ranges::any_of(required, [](const auto& supply) { return supply.second != 0; });
  if (!isRequired) return false;
  // The order can matter, since the next level of a station may depend on the level of another.
  for (const SupplyType type : {SupplyType::Electricity, SupplyType::Water}) {
    if (const int* amount = required.Find(type)) CatchUp(hotel, type, *amount, The<BuilderConfig>());
  }
  return true;
}

}  // namespace game
