#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/StaffIds.h"
#include "economy/SupplyType.h"
#include "economy/UpgradeEventType.h"

/// The balance of one hotel: what its designers wrote (see HotelBalance), with the server's values applied. The open
/// hotel's balance is a service.
namespace game {

inline game::Cost DefaultStaffCost() { return {{{game::Currency::Dollar, 1000}}, {}}; }

struct ConciergeUpgradeSpeedData {
  float speedMovement = 4;
  float serveTime = 1;
  game::Cost cost = DefaultStaffCost();
};
using CleanerUpgradeSpeedData = ConciergeUpgradeSpeedData;

struct SupplierUpgradeData {
  float movementSpeed = 4;
  int capacity = 1;
  int amount = 1;
};

struct ConciergeData {
  game::ConciergeId id = game::ConciergeId::None;
  game::Cost cost = DefaultStaffCost();
};
struct CleanerData {
  CleanerId id = CleanerId::None;
  game::Cost cost = DefaultStaffCost();
};

/// Something that can be bought.
struct ObjectInfo {
  std::string id;
  UpgradeEventType kind = UpgradeEventType::None;
  std::vector<int> hotelLevels;  // the displayed level from which each step can be bought
  int gifts = 0;                 // how many of the first steps the designers give away
};

/// The unlock costs of all objects at one prestige.
struct PricesForPrestige {
  std::vector<CostData> prices;
};

struct HotelLevelInfoNew {
  int starsCount = 0;
  std::vector<game::Cost> reachReward;  // by prestige
};

struct HotelUpgradeEventInfo {
  UpgradeEventType upgradeType = UpgradeEventType::None;
  int level = 0;
  int starsReward = 0;
};

struct PassiveIncomeInfo {
  UpgradeEventType upgradeType = UpgradeEventType::None;
  int level = 0;
  float income = 0;  // per second
};

struct RoomIncomeInfo {
  int level = 1;
  Price rentPrice{game::Currency::Dollar, 10};
  Price tips{game::Currency::Dollar, 2};
  bool premium = false;
};

/// An amount of water or electricity.
struct ResourceAmount {
  SupplyType type = SupplyType::None;
  int amount = 0;
};
struct ResourcesConditionInfoByLevel {
  int level = 0;
  std::vector<ResourceAmount> infos;
  std::vector<ResourceAmount> infosVip;  // for designs paid by advert or gems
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
  std::vector<Price> prestigeUpgradeReward;
  Price prestigeUpgradeRewardSoft;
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
  Price wishTips;

  std::vector<CostData> costStends;
  float starGetRewardMultiplier = 2;
  float starGetRewardMultiplierGem = 3;
  std::vector<HotelLevelInfoNew> hotelStarsInfoByPrestige;  // the levels of one prestige, from level 2 up
  std::vector<HotelUpgradeEventInfo> upgradeEventsRewardInfo;

  // Staff; the lists of upgrades are by level.
  game::Cost costCollectMoneyConcierge = DefaultStaffCost();
  game::Cost costCollectMoneyCleaner = DefaultStaffCost();
  std::vector<ConciergeUpgradeSpeedData> conciergeUpgradeSpeedData = {{}};
  std::vector<CleanerUpgradeSpeedData> cleanerUpgradeSpeedData = {{}};
  std::vector<SupplierUpgradeData> supplierUpgradeData;
  std::vector<SupplierUpgradeData> waiterUpgradeData;
  std::vector<CleanerUpgradeSpeedData> poolCleanerUpgradeData = {{}};
  std::vector<ConciergeData> conciergePrice = {
      {game::ConciergeId::Reception_1}, {game::ConciergeId::Reception_2}, {game::ConciergeId::Reception_3}};
  std::vector<CleanerData> cleanerPrice = {{CleanerId::Cleaner_1}, {CleanerId::Cleaner_2}, {CleanerId::Cleaner_3}};

  std::vector<ObjectInfo> objects;
  std::vector<PricesForPrestige> pricesByPrestige;
  std::vector<RoomIncomeInfo> roomIncomeData = {{1}, {2}, {3}};
  std::vector<PassiveIncomeInfo> passiveIncomeInfo;
  std::vector<ResourceInfoByPrestige> resourcesConditions;
  float resourcesDecreaseRoomIncomeCoeff = 0.7f;

  /// The income of a room at this level. Without a row for premium rooms, the ordinary one is used, with a log line;
  /// throws when there is neither.
  const RoomIncomeInfo& GetRoomIncomeData(int level, bool isPremium) const;
  RoomIncomeInfo* FindRoomIncomeData(int level, bool isPremium);

  /// Ignores the letter case of the id. Null for an object that can't be bought.
  const ObjectInfo* FindObject(std::string_view objectId) const;
  UpgradeEventType KindOf(std::string_view objectId) const;
  /// The unlock costs of an object at a prestige; null when it has none.
  const CostData* FindPrices(int prestige, const std::string& objectId) const;
  /// What a level of an object needs at a prestige; null when it needs nothing. Ignores the letter case of the id.
  const ResourcesConditionInfoByLevel* FindResources(int prestige, const std::string& itemId, int level) const;
};

/// The balances of all hotels: a service.
struct HotelBalances {
  std::vector<RemoteData> all;

  RemoteData* Find(HotelId id);
  const RemoteData* Find(HotelId id) const { return const_cast<HotelBalances*>(this)->Find(id); }
  /// By the name of the hotel; throws when there is none.
  RemoteData& Need(const std::string& hotel);
};

}  // namespace game
