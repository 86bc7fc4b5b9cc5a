#include "economy/progress/SupplyCatchUp.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/SupplyStations.h"
#include "engine/base/Log.h"

namespace game {

namespace {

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

int UnlockedLevelOf(const std::string& id, const HotelData& hotel, const RemoteData& balance) {
  if (const auto* room = hotel.GetRoomUpgrades(id)) return room->roomLevel;
  if (const auto* cleaner = hotel.GetCleanerUpgrades(id)) return cleaner->level;
  if (const auto* supplier = hotel.GetSupplierUpgrades(id)) return supplier->level;
  const bool isReception = balance.KindOf(id) == UpgradeEventType::Reception;
  return isReception ? static_cast<int>(hotel.unlockConcierge.size()) : 1;
}

/// Designs that are paid with an advert or gems need less.
bool IsPaidDesign(HotelId hotel, int level, int option) {
  const auto* offered = level >= 1 ? The<RoomUpgradeData>().GetOptionsBylevel(hotel, level) : nullptr;
  if (!offered || option < 0 || option >= static_cast<int>(offered->options.size())) return false;
  return offered->options[option].isRw || offered->options[option].isHard;
}

/// One station after the other, for as long as the rooms need more.
void CatchUp(HotelData& hotel, SupplyType type, int required, const game::BuilderConfig& config) {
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
  for (const std::string& id : hotel.unlockItems) {
    for (int level = 0; level < UnlockedLevelOf(id, hotel, balance); ++level) {
      if (const auto* needs = balance.FindResources(hotel.prestigeLevel, id, level)) RaiseTo(required, needs->infos);
    }
  }
  return required;
}

RequiredSupply SumRoomNeeds(const HotelData& hotel, const RemoteData& balance) {
  RequiredSupply required;
  for (const auto& room : hotel.unlockedRooms) {
    // Releases that knew no designs noted none: those levels count as ordinary.
    const int missing = std::max(0, room->roomLevel - static_cast<int>(room->usedItemsSequence.size()));
    for (int level = 0; level < room->roomLevel; ++level) {
      const auto* needs = balance.FindResources(hotel.prestigeLevel, room->roomId, level);
      if (!needs) continue;
      const int option = level < missing ? 0 : room->usedItemsSequence[level - missing];
      for (const ResourceAmount& need : IsPaidDesign(hotel.id, level, option) ? needs->infosVip : needs->infos) {
        AddOrCreate(required, need.type, need.amount);
      }
    }
  }
  return required;
}

bool CatchUpStations(HotelData& hotel, const RequiredSupply& required) {
  const bool isRequired = std::ranges::any_of(required, [](const auto& supply) { return supply.second != 0; });
  if (!isRequired) return false;
  for (const SupplyType type : {SupplyType::Electricity, SupplyType::Water}) {
    if (const int* amount = required.Find(type)) CatchUp(hotel, type, *amount, The<BuilderConfig>());
  }
  return true;
}

}  // namespace game
