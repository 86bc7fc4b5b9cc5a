#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/Cost.h"
#include "economy/CustomizationType.h"
#include "economy/StaffIds.h"
#include "economy/SupplyType.h"
#include "economy/TransportType.h"
#include "engine/data/Fields.h"

/// The saved state of one hotel; that of the open one is a service. Stored by the names and in the order of `Describe`:
/// never change those.
namespace game {

/// A group of workers.
struct CleanerUnlockInfo {
  std::string cleanerId;
  int level = 0;
  static void Describe(engine::Fields<CleanerUnlockInfo>& fields);
};

struct RoomUnlockInfo {
  std::string roomId;
  int roomLevel = 0;
  std::vector<int> usedItemsSequence;  // the design chosen at each level
  static void Describe(engine::Fields<RoomUnlockInfo>& fields);
};

struct RoomUnlockOrderInfo {
  std::string roomId;
  int roomLevel = 0;
  static void Describe(engine::Fields<RoomUnlockOrderInfo>& fields);
};

/// Times in ticks since 1970; skipped times in seconds.
struct SupplyStationInfo {
  std::string id;
  int level = 0;
  std::int64_t upgradeCompleteTimeTicks = 0;
  std::int64_t upgradeStartTimeTicks = 0;
  SupplyStationState supplyStationState = SupplyStationState::None;
  int skippedTimeRw = 0;
  int skippedTimeHard = 0;
  static void Describe(engine::Fields<SupplyStationInfo>& fields);
};

struct CustomizationItem {
  CustomizeTargetType targetType = CustomizeTargetType::None;
  CustomizationItemType type = CustomizationItemType::None;
  int id = 0;
  bool isUsed = false;
  static void Describe(engine::Fields<CustomizationItem>& fields);
};

/// Entries are handed out by pointer and changed in place, so they stay where they are while lists grow.
template <class T>
using SavedList = std::vector<std::shared_ptr<T>>;

/// The default values are those of a new hotel. Ids are case-sensitive. Call `GameData::Dirty` after changing a record.
struct HotelData {
  int version = 1;
  HotelId id = HotelId::None;
  int prestigeLevel = 0;
  int upgradeLevel = 0;                              // within the prestige
  int startsCount = 0;                               // stars of all prestiges
  std::optional<std::string> timeHotelWasLeft = "";  // how older releases stored the next member
  std::int64_t timeHotelWasLeftTicks = 0;            // since 1970, universal time; 0 while open or never left
  int conciergeLevel = 0;
  int cleanerLevel = 0;
  bool conciergeCanCollectMoney = false;
  bool cleanerCanCollectMoney = false;
  float savedIncomePerSec = 0;  // from earlier prestiges
  std::vector<game::ConciergeId> unlockConcierge;
  std::vector<CleanerId> unlockCleaner;
  std::vector<std::string> unlockItems;
  SavedList<CleanerUnlockInfo> unlockedSuppliers;
  SavedList<CleanerUnlockInfo> unlockedCleaners;
  SavedList<RoomUnlockInfo> unlockedRooms;
  SavedList<CostData> unlockedData;  // what is still to pay, level by level
  std::optional<std::vector<TransportType>> unlockedTransport = std::vector<TransportType>();  // from old saves only
  SavedList<SupplyStationInfo> supplyStations;
  std::vector<RoomUnlockOrderInfo> roomsUpgradeOrder;
  SavedList<CustomizationItem> unlockedCustomize;

  static void Describe(engine::Fields<HotelData>& fields);

  void UnlockCustomize(CustomizeTargetType targetType, CustomizationItemType type, int id);
  CustomizationItem* GetUsedCustomize(CustomizeTargetType targetType, CustomizationItemType type) const;
  CustomizationItem* GetUnlockedCustomize(CustomizeTargetType targetType, CustomizationItemType type, int id) const;
  /// Replaces the item in use; unlocks the new one first if necessary.
  void SetUseCustomize(CustomizeTargetType targetType, CustomizationItemType type, int id);
  SavedList<CustomizationItem> GetAllUsed() const;

  void UpgradeRoom(const std::string& roomId, int level, int upgradeVariantNumber);
  RoomUnlockInfo* GetRoomUpgrades(const std::string& roomId) const;
  void UpgradeCleaner(const std::string& cleanerId, int level);
  CleanerUnlockInfo* GetCleanerUpgrades(const std::string& cleanerId) const;
  void UpgradeSupplier(const std::string& supplierId, int level);
  CleanerUnlockInfo* GetSupplierUpgrades(const std::string& supplierId) const;
  void UnlockTransport(TransportType transport);

  bool IsUnlockedItem(const std::string& objectId) const;
  void UnlockItem(const std::string& objectId);
  void UnlockConcierge(ConciergeId concierge);
  void UnlockCleaner(CleanerId cleaner);
  bool IsUpgradeLevelReached(const std::string& objectId, int level) const;

  /// Adds a station at level 0 when the hotel has none with this id, as do the operations below.
  SupplyStationInfo& GetSupplyStationInfo(const std::string& id);
  void LevelUpSupplyStation(const std::string& id);
  void SetSupplyStationUpgradeCompleteTime(const std::string& id, engine::Date startTime, engine::Date endTime);
  void SetSupplyStationSkippedRwTime(const std::string& id, int time);
  void SetSupplyStationSkippedHardTime(const std::string& id, int time);
  void SetCompleteState(const std::string& id);
};

}  // namespace game
