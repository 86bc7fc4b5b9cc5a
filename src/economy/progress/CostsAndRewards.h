#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "economy/balance/RemoteData.h"

/// What the player pays and earns, at the hotel's prestige. Functions that take no hotel mean the open one.
namespace game {

/// What is left to pay for an object: the saved record itself, brought in line with the price list. Null, with a log
/// line, when the list has no price for it.
std::shared_ptr<CostData> GetRoomUnlockData(const std::string& id);
/// A copy of the object's full price; empty when it has none.
std::optional<CostData> GetRoomUnlockDataRemote(const std::string& id);

float GetPrestigeScaler(HotelId hotel);
Price ConvertPriceByPrestige(const Price& price);
int MoneyCountInStack();
RoomIncomeInfo GetUpgradeRoomData(int roomLevel, bool isPremium);
float GetServiceUseReward(UpgradeEventType type);
Price GetVipReward();
Price GetGuestReward();

/// -1 when the upgrade gives none.
int GetStarsForItemUpgrade(UpgradeEventType type, int currentLevel);
std::vector<Price> GetHotelLevelReachReward();
std::vector<Price> GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige);

/// What the staff can do at their present level.
const ConciergeUpgradeSpeedData& GetConciergeData();
const CleanerUpgradeSpeedData& GetCleanerData();

/// The water and electricity that a level of an object needs; null when it needs nothing.
const ResourcesConditionInfoByLevel* GetResourcesByLevel(HotelId hotel, const std::string& itemId, int level);

}  // namespace game
