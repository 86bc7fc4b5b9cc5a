#include "economy/balance/RemoteData.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/LowerCase.h"
#include "engine/base/Log.h"

namespace game {

const RoomIncomeInfo& RemoteData::GetRoomIncomeData(int level, bool isPremium) const {
  const auto find = [&](bool premium) {
    const auto found = std::ranges::find_if(
        roomIncomeData, [&](const RoomIncomeInfo& info) { return info.level == level && info.premium == premium; });
    return found == roomIncomeData.end() ? nullptr : &*found;
  };
  if (isPremium) {
    if (const RoomIncomeInfo* info = find(true)) return *info;
    engine::LogError("Premium room income data not found! Add level {} premium data to {}", level, engine::ToName(id));
  }
  if (const RoomIncomeInfo* info = find(false)) return *info;
  throw std::runtime_error(fmt::format("no room income for level {} in {}", level, engine::ToName(id)));
}

const CostData* RemoteData::FindPrices(int prestige, const std::string& objectId) const {
  if (prestige < 0 || prestige >= static_cast<int>(pricesByPrestige.size())) return nullptr;
  const auto& prices = pricesByPrestige[prestige].prices;
  const auto found = std::ranges::find(prices, objectId, &CostData::id);
  return found == prices.end() ? nullptr : &*found;
}

const ResourcesConditionInfoByLevel* RemoteData::FindResources(int prestige, const std::string& itemId,
                                                               int level) const {
  const auto byPrestige = std::ranges::find(resourcesConditions, prestige, &ResourceInfoByPrestige::prestige);
  if (byPrestige == resourcesConditions.end()) return nullptr;
  const auto item =
      std::ranges::find(byPrestige->infos, ToLower(itemId), [](const auto& info) { return ToLower(info.itemId); });
  if (item == byPrestige->infos.end()) return nullptr;
  const auto found = std::ranges::find(item->conditions, level, &ResourcesConditionInfoByLevel::level);
  return found == item->conditions.end() ? nullptr : &*found;
}

}  // namespace game
