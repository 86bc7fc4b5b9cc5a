#pragma once

#include <string>
#include <vector>

#include "builder/SupplyType.h"
#include "progression/UpgradeEventType.h"
#include "staff/StaffIds.h"
#include "startup/HotelId.h"
#include "ui/Cost.h"

/// The balance of one hotel. Made once at start; the remote tables then overwrite what they find in it.
namespace startup {

inline ui::Cost DefaultStaffCost() { return {{{ui::Currency::Dollar, 1000}}, {}}; }

struct ConciergeUpgradeSpeedData {
  float speedMovement = 4;
  float serveTime = 1;
  ui::Cost cost = DefaultStaffCost();
};
using CleanerUpgradeSpeedData = ConciergeUpgradeSpeedData;

struct SupplierUpgradeData {
  float movementSpeed = 4;
  int capacity = 1;
  int amount = 1;
};

struct ConciergeData {
  staff::ConciergeId id = staff::ConciergeId::None;
  ui::Cost cost = DefaultStaffCost();
};
struct CleanerData {
  staff::CleanerId id = staff::CleanerId::None;
  ui::Cost cost = DefaultStaffCost();
};

/// The unlock costs of all objects at one prestige.
struct PricesForPrestige {
  std::vector<ui::CostData> prices;
};

struct HotelLevelInfoNew {
  int starsCount = 0;
  std::vector<ui::Cost> reachReward;  // by prestige
};

struct HotelUpgradeEventInfo {
  progression::UpgradeEventType upgradeType = progression::UpgradeEventType::None;
  int level = 0;
  int starsReward = 0;
};

struct PassiveIncomeInfo {
  progression::UpgradeEventType upgradeType = progression::UpgradeEventType::None;
  int level = 0;
  float income = 0;  // a second
};

struct RoomIncomeInfo {
  int level = 1;
  ui::Price rentPrice{ui::Currency::Dollar, 10};
  ui::Price tips{ui::Currency::Dollar, 2};
  bool premium = false;
};

/// An amount of water or electricity.
struct ResourceAmount {
  builder::SupplyType type = builder::SupplyType::None;
  int amount = 0;
};
struct ResourcesConditionInfoByLevel {
  int level = 0;
  std::vector<ResourceAmount> infos;
  std::vector<ResourceAmount> infosVip;  // for the designs that are paid otherwise
};
struct ResourceUnlockConditionInfo {
  std::string itemId;
  std::vector<ResourcesConditionInfoByLevel> conditions;
};
struct ResourceInfoByPrestige {
  int prestige = 0;
  std::vector<ResourceUnlockConditionInfo> infos;
};

struct RemoteData {
  HotelId id = HotelId::None;

  std::vector<float> prestigeScalers;  // from prestige 1 on
  std::vector<ui::Price> prestigeUpgradeReward;
  ui::Price prestigeUpgradeRewardSoft;
  int moneyCountInStack = 8;

  // Guests and what they pay for; durations and pauses in seconds.
  float roomBusyTime = 10;
  int rwReward = 300;
  float firstCustomerMovementSpeed = 8;
  float customerInToiletDuration = 4;
  float customerWantToiletPossibility = 0.3f;
  int customersPerToiletPaperPack = 4;
  int toiletUseReward = 15;
  int parkingCarArrivalCooldown = 15;
  int parkingCarServeReward = 15;
  float customerWantRestaurantPossibility = 0.3f;
  float customerEatDuration = 3;
  float restaurantServeReward = 15;
  float vendingUseDuration = 4;
  float customerWantVendingPossibility = 0.3f;
  int customersToEmptyVending = 4;
  int vendingUseReward = 15;
  float sunbedUseDuration = 3;
  float customerWantPoolPossibility = 0.3f;
  int poolUseReward = 15;
  int towelsForOneTowel = 0;
  float fireplaceUseDuration = 3;
  float customerWantFireplacePossibility = 0.3f;
  int fireplaceUseReward = 15;
  int logsForOneLog = 0;
  float gardenPlaceUseDuration = 3;
  float customerWantGardenPossibility = 0.3f;
  int gardeneUseReward = 15;
  int matForOneMat = 7;
  int barClientArrivalCooldown = 15;
  int barServeReward = 15;
  float guestWishProbability = 0.5f;
  int nextWishCountdown = 0;
  int wishFullfillStarsReward = 2;
  int wishFullfillTokensReward = 2;
  ui::Price wishTips;

  std::vector<ui::CostData> costStends;
  float starGetRewardMultiplier = 2;
  float starGetRewardMultiplierGem = 3;
  std::vector<HotelLevelInfoNew> hotelStarsInfoByPrestige;  // the levels of one prestige, from level 2 up
  std::vector<HotelUpgradeEventInfo> upgradeEventsRewardInfo;

  // Staff, by level.
  ui::Cost costCollectMoneyConcierge = DefaultStaffCost();
  ui::Cost costCollectMoneyCleaner = DefaultStaffCost();
  std::vector<ConciergeUpgradeSpeedData> conciergeUpgradeSpeedData = {{}};
  std::vector<CleanerUpgradeSpeedData> cleanerUpgradeSpeedData = {{}};
  std::vector<SupplierUpgradeData> supplierUpgradeData;
  std::vector<SupplierUpgradeData> waiterUpgradeData;
  std::vector<CleanerUpgradeSpeedData> poolCleanerUpgradeData = {{}};
  std::vector<ConciergeData> conciergePrice = {
      {staff::ConciergeId::Reception_1}, {staff::ConciergeId::Reception_2}, {staff::ConciergeId::Reception_3}};
  std::vector<CleanerData> cleanerPrice = {
      {staff::CleanerId::Cleaner_1}, {staff::CleanerId::Cleaner_2}, {staff::CleanerId::Cleaner_3}};

  std::vector<PricesForPrestige> pricesByPrestige;
  std::vector<RoomIncomeInfo> roomIncomeData = {{1}, {2}, {3}};
  std::vector<PassiveIncomeInfo> passiveIncomeInfo;
  std::vector<ResourceInfoByPrestige> resourcesConditions;
  float resourcesDecreaseRoomIncomeCoeff = 0.7f;

  /// The row of a room level. The ordinary one stands in for a missing premium one, with a log line; throws when there
  /// is neither.
  const RoomIncomeInfo& GetRoomIncomeData(int level, bool isPremium) const;
  RoomIncomeInfo& GetRoomIncomeData(int level, bool isPremium) {
    return const_cast<RoomIncomeInfo&>(static_cast<const RemoteData&>(*this).GetRoomIncomeData(level, isPremium));
  }

  /// The unlock costs of an object at a prestige; none when there are none.
  const ui::CostData* FindPrices(int prestige, const std::string& objectId) const;
  /// What a level of an object needs at a prestige, whatever the letter case of the id; none when it needs nothing.
  const ResourcesConditionInfoByLevel* FindResources(int prestige, const std::string& itemId, int level) const;
};

}  // namespace startup
