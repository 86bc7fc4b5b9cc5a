/*
 * Finds rows within a hotel's balance, and the balance of a hotel. The searches are linear and
 * take the first match; a miss gives null, except that KindOf answers None, and GetRoomIncomeData
 * and Need throw. Results point into the vectors of the balance, so they hold only until such a
 * vector is resized or replaced.
 */
#include "economy/balance/RemoteData.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/EnumText.h"
#include "core/LowerCase.h"
#include "engine/base/Log.h"

namespace game {

RoomIncomeInfo* RemoteData::FindRoomIncomeData(int level, bool isPremium) {
  const auto found = std::ranges::find_if(
      roomIncomeData, [&](const RoomIncomeInfo& info) { return info.level == level && info.premium == isPremium; });
  return found == roomIncomeData.end() ? nullptr : &*found;
}

const RoomIncomeInfo& RemoteData::GetRoomIncomeData(int level, bool isPremium) const {
  // The cast only lets this method share the search with the non-const one; nothing is written
  // through it.
  auto& rows = const_cast<RemoteData&>(*this);
  // With the default rows, levels 1 to 3 and none premium, a premium room of level 2 logs an error
  // and gets the ordinary row 2, while level 4 throws.
  if (isPremium) {
    if (const RoomIncomeInfo* info = rows.FindRoomIncomeData(level, true)) return *info;
    engine::LogError("Premium room income data not found! Add level {} premium data to {}", level, engine::ToName(id));
  }
  if (const RoomIncomeInfo* info = rows.FindRoomIncomeData(level, false)) return *info;
  throw std::runtime_error(fmt::format("no room income for level {} in {}", level, engine::ToName(id)));
}

const ObjectInfo* RemoteData::FindObject(std::string_view objectId) const {
  const auto found =
      std::ranges::find_if(objects, [&](const ObjectInfo& object) { return IsSameInAnyCase(object.id, objectId); });
  return found == objects.end() ? nullptr : &*found;
}

UpgradeEventType RemoteData::KindOf(std::string_view objectId) const {
  const ObjectInfo* object = FindObject(objectId);
  return object ? object->kind : UpgradeEventType::None;
}

const CostData* RemoteData::FindPrices(int prestige, const std::string& objectId) const {
  if (prestige < 0 || prestige >= static_cast<int>(pricesByPrestige.size())) return nullptr;
  const auto& prices = pricesByPrestige[prestige].prices;
  // The letter case counts here, unlike in FindObject and FindResources.
  const auto found = std::ranges::find(prices, objectId, &CostData::id);
  return found == prices.end() ? nullptr : &*found;
}

const ResourcesConditionInfoByLevel* RemoteData::FindResources(int prestige, const std::string& itemId,
                                                               int level) const {
  // Searched by number, as the groups may stand in any order and skip a prestige.
  const auto byPrestige = std::ranges::find(resourcesConditions, prestige, &ResourceInfoByPrestige::prestige);
  if (byPrestige == resourcesConditions.end()) return nullptr;
  const auto item =
      std::ranges::find_if(byPrestige->infos, [&](const auto& info) { return IsSameInAnyCase(info.itemId, itemId); });
  if (item == byPrestige->infos.end()) return nullptr;
  const auto found = std::ranges::find(item->conditions, level, &ResourcesConditionInfoByLevel::level);
  return found == item->conditions.end() ? nullptr : &*found;
}

RemoteData* HotelBalances::Find(HotelId id) {
  const auto found = std::ranges::find(all, id, &RemoteData::id);
  return found == all.end() ? nullptr : &*found;
}

RemoteData& HotelBalances::Need(const std::string& hotel) {
  // A name that is no HotelId is looked up as None, so the throw relies on no balance in `all`
  // having that id.
  if (RemoteData* balance = Find(ParseEnum<HotelId>(hotel).value_or(HotelId::None))) return *balance;
  throw std::runtime_error(fmt::format("there is no hotel {}", hotel));
}

}  // namespace game
