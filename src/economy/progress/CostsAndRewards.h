#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "economy/balance/RemoteData.h"

/// What the player pays and earns, by the prestige of the hotel; where none is named, of the open one.
namespace game {

/// What is left to pay for an object: the saved record itself, brought in line with the price list. None, with a log
/// line, when there is no price.
std::shared_ptr<CostData> GetRoomUnlockData(const std::string& id);
/// A copy of its price; none when there is none.
std::optional<CostData> GetRoomUnlockDataRemote(const std::string& id);

float GetPrestigeScaler(HotelId hotel);
Price ConvertPriceByPrestige(const Price& price);
int MoneyCountInStack();
RoomIncomeInfo GetUpgradeRoomData(int roomLevel, bool isPremium);
float GetServiceUseReward(UpgradeEventType type);
Price GetVipReward();
Price GetGuestReward();

/// -1 when there are none.
int GetStarsForItemUpgrade(UpgradeEventType type, int currentLevel);
std::vector<Price> GetHotelLevelReachReward();
std::vector<Price> GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige);

/// What the staff can do at the level that is reached.
const ConciergeUpgradeSpeedData& GetConciergeData();
const CleanerUpgradeSpeedData& GetCleanerData();

/// The water and electricity that a level of an object needs; none when it needs nothing.
const ResourcesConditionInfoByLevel* GetResourcesByLevel(HotelId hotel, const std::string& itemId, int level);

}  // namespace game
