/*
 * Holds the saved progress of one hotel and the functions that look up, add and change its
 * entries. Most changes go through FindOrAdd, which creates an entry on first use, while the plain
 * getters return null for an unknown id. The lists of rooms, staff, stations and customizations
 * hold shared pointers, so a pointer to an entry stays valid when its list grows. Nothing here
 * marks the game as dirty or saves it; that is left to the caller. The Describe functions tie each
 * field to its name in the saved data.
 */
#include "economy/progress/HotelData.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"

namespace game {

namespace {

/// The first entry whose member has this value.
template <auto member, class T, class Value>
T* Find(const SavedList<T>& list, const Value& value) {
  // Dereferences each entry, so a list must not contain null pointers. The result belongs to the
  // list and must not be deleted.
  const auto found = std::ranges::find_if(list, [&](const auto& entry) { return (*entry).*member == value; });
  return found == list.end() ? nullptr : found->get();
}

// The reference survives later additions, since each entry is allocated on its own and the list
// moves only pointers.
template <auto member, class T>
T& FindOrAdd(SavedList<T>& list, const std::string& id) {
  if (T* found = Find<member>(list, id)) return *found;
  T& added = *list.emplace_back(std::make_shared<T>());
  // Without the id the next search would miss this entry and add another one.
  added.*member = id;
  return added;
}

}  // namespace

// The quoted names are the keys of the saved data: a member may be renamed freely, but a changed
// key no longer finds what players have saved. Suppliers use this record too, so their ids are
// also stored under "cleanerId".
void CleanerUnlockInfo::Describe(engine::Fields<CleanerUnlockInfo>& fields) {
  fields.Add<&CleanerUnlockInfo::cleanerId>("cleanerId").Add<&CleanerUnlockInfo::level>("level");
}

void RoomUnlockInfo::Describe(engine::Fields<RoomUnlockInfo>& fields) {
  fields.Add<&RoomUnlockInfo::roomId>("roomId")
      .Add<&RoomUnlockInfo::roomLevel>("roomLevel")
      .Add<&RoomUnlockInfo::usedItemsSequence>("usedItemsSequence");
}

void RoomUnlockOrderInfo::Describe(engine::Fields<RoomUnlockOrderInfo>& fields) {
  fields.Add<&RoomUnlockOrderInfo::roomId>("roomId").Add<&RoomUnlockOrderInfo::roomLevel>("roomLevel");
}

// Both times are kept as Unix ticks, as SetSupplyStationUpgradeCompleteTime writes them.
void SupplyStationInfo::Describe(engine::Fields<SupplyStationInfo>& fields) {
  fields.Add<&SupplyStationInfo::id>("id")
      .Add<&SupplyStationInfo::level>("level")
      .Add<&SupplyStationInfo::upgradeCompleteTimeTicks>("upgradeCompleteTimeTicks")
      .Add<&SupplyStationInfo::upgradeStartTimeTicks>("upgradeStartTimeTicks")
      .Add<&SupplyStationInfo::supplyStationState>("supplyStationState")
      .Add<&SupplyStationInfo::skippedTimeRw>("skippedTimeRw")
      .Add<&SupplyStationInfo::skippedTimeHard>("skippedTimeHard");
}

void CustomizationItem::Describe(engine::Fields<CustomizationItem>& fields) {
  fields.Add<&CustomizationItem::targetType>("targetType")
      .Add<&CustomizationItem::type>("type")
      .Add<&CustomizationItem::id>("id")
      .Add<&CustomizationItem::isUsed>("isUsed");
}

// Some keys differ from their members in case, such as "Id" and "SupplyStations", while others
// don't. They have to stay exactly as they are to match existing saves.
void HotelData::Describe(engine::Fields<HotelData>& fields) {
  fields.Add<&HotelData::version>("version")
      .Add<&HotelData::id>("Id")
      .Add<&HotelData::prestigeLevel>("PrestigeLevel")
      .Add<&HotelData::upgradeLevel>("UpgradeLevel")
      .Add<&HotelData::startsCount>("StartsCount")
      .Add<&HotelData::timeHotelWasLeft>("TimeHotelWasLeft")
      .Add<&HotelData::timeHotelWasLeftTicks>("TimeHotelWasLeftTicks")
      .Add<&HotelData::conciergeLevel>("conciergeLevel")
      .Add<&HotelData::cleanerLevel>("cleanerLevel")
      .Add<&HotelData::conciergeCanCollectMoney>("conciergeCanCollectMoney")
      .Add<&HotelData::cleanerCanCollectMoney>("cleanerCanCollectMoney")
      .Add<&HotelData::savedIncomePerSec>("savedIncomePerSec")
      .Add<&HotelData::unlockConcierge>("unlockConcierge")
      .Add<&HotelData::unlockCleaner>("unlockCleaner")
      .Add<&HotelData::unlockItems>("unlockItems")
      .Add<&HotelData::unlockedSuppliers>("unlockedSuppliers")
      .Add<&HotelData::unlockedCleaners>("unlockedCleaners")
      .Add<&HotelData::unlockedRooms>("unlockedRooms")
      .Add<&HotelData::unlockedData>("unlockedData")
      .Add<&HotelData::unlockedTransport>("unlockedTransport")
      .Add<&HotelData::supplyStations>("SupplyStations")
      .Add<&HotelData::roomsUpgradeOrder>("roomsUpgradeOrder")
      .Add<&HotelData::unlockedCustomize>("unlockedCustomize");
}

void HotelData::UnlockCustomize(CustomizeTargetType targetType, CustomizationItemType type, int id) {
  // A known item is left alone, so one that is in use doesn't lose its flag.
  if (GetUnlockedCustomize(targetType, type, id)) return;
  unlockedCustomize.push_back(std::make_shared<CustomizationItem>(CustomizationItem{targetType, type, id, false}));
}

// Null if nothing is in use. The first match is enough, because SetUseCustomize leaves at most one
// used item for each pair of target and type.
CustomizationItem* HotelData::GetUsedCustomize(CustomizeTargetType targetType, CustomizationItemType type) const {
  for (const auto& item : unlockedCustomize) {
    if (item->targetType == targetType && item->type == type && item->isUsed) return item.get();
  }
  return nullptr;
}

// All three values have to match; the id alone doesn't identify an item, as it may occur again
// under another target or type.
CustomizationItem* HotelData::GetUnlockedCustomize(CustomizeTargetType targetType, CustomizationItemType type,
                                                   int id) const {
  for (const auto& item : unlockedCustomize) {
    if (item->targetType == targetType && item->type == type && item->id == id) return item.get();
  }
  return nullptr;
}

void HotelData::SetUseCustomize(CustomizeTargetType targetType, CustomizationItemType type, int id) {
  // The old item is released before the new one is marked; the other way round, this search could
  // find the new one and clear it. If 3 is in use and 5 is chosen, 3 is cleared, 5 is added if
  // missing and then marked. Choosing 3 again clears and marks it.
  if (CustomizationItem* used = GetUsedCustomize(targetType, type)) used->isUsed = false;
  UnlockCustomize(targetType, type, id);
  // Can't be null here, since the line above adds the item if it is missing.
  GetUnlockedCustomize(targetType, type, id)->isUsed = true;
}

// The list is new but its entries are shared, so changing an item through it changes the saved
// one.
SavedList<CustomizationItem> HotelData::GetAllUsed() const {
  SavedList<CustomizationItem> used;
  std::ranges::copy_if(unlockedCustomize, std::back_inserter(used), [](const auto& item) { return item->isUsed; });
  return used;
}

// Sets the room's level and records the chosen variant. After (A, 1, 0), (B, 1, 2) and (A, 2, 1),
// room A has level 2 and the sequence 0, 1, and the order list reads A1, B1, A2.
void HotelData::UpgradeRoom(const std::string& roomId, int level, int upgradeVariantNumber) {
  RoomUnlockInfo& room = FindOrAdd<&RoomUnlockInfo::roomId>(unlockedRooms, roomId);
  room.roomLevel = level;
  room.usedItemsSequence.push_back(upgradeVariantNumber);
  // A level reached again keeps its first place in the order. The variant above is appended on
  // every call, even for the same level.
  const bool isKnown = std::ranges::any_of(roomsUpgradeOrder, [&](const RoomUnlockOrderInfo& order) {
    return order.roomId == roomId && order.roomLevel == level;
  });
  if (!isKnown) roomsUpgradeOrder.push_back({roomId, level});
}

RoomUnlockInfo* HotelData::GetRoomUpgrades(const std::string& roomId) const {
  return Find<&RoomUnlockInfo::roomId>(unlockedRooms, roomId);
}

// Overwrites the level, also with a lower one; a cleaner not seen before gets a new entry.
void HotelData::UpgradeCleaner(const std::string& cleanerId, int level) {
  FindOrAdd<&CleanerUnlockInfo::cleanerId>(unlockedCleaners, cleanerId).level = level;
}

CleanerUnlockInfo* HotelData::GetCleanerUpgrades(const std::string& cleanerId) const {
  return Find<&CleanerUnlockInfo::cleanerId>(unlockedCleaners, cleanerId);
}

// Suppliers have a list of their own, so a supplier and a cleaner may share an id without sharing
// a level.
void HotelData::UpgradeSupplier(const std::string& supplierId, int level) {
  FindOrAdd<&CleanerUnlockInfo::cleanerId>(unlockedSuppliers, supplierId).level = level;
}

CleanerUnlockInfo* HotelData::GetSupplierUpgrades(const std::string& supplierId) const {
  return Find<&CleanerUnlockInfo::cleanerId>(unlockedSuppliers, supplierId);
}

void HotelData::UnlockTransport(TransportType transport) {
  // The list is optional and may be absent, so it has to be created before the first vehicle is
  // added.
  if (!unlockedTransport) unlockedTransport.emplace();
  unlockedTransport->push_back(transport);
}

bool HotelData::IsUnlockedItem(const std::string& objectId) const { return Contains(unlockItems, objectId); }
void HotelData::UnlockItem(const std::string& objectId) { AddOnce(unlockItems, objectId); }
// IsUpgradeLevelReached takes the length of this list as the reception's level, so repeated
// unlocking must not lengthen it.
void HotelData::UnlockConcierge(ConciergeId concierge) { AddOnce(unlockConcierge, concierge); }
void HotelData::UnlockCleaner(CleanerId cleaner) { AddOnce(unlockCleaner, cleaner); }

// Looks through rooms, cleaners, suppliers and plain items in this order, and the first hit
// decides. A room at level 3 satisfies levels 1 to 3, whereas an unlocked item satisfies level 1
// only.
bool HotelData::IsUpgradeLevelReached(const std::string& objectId, int level) const {
  if (const RoomUnlockInfo* room = GetRoomUpgrades(objectId)) return room->roomLevel >= level;
  if (const CleanerUnlockInfo* cleaner = GetCleanerUpgrades(objectId)) return cleaner->level >= level;
  if (const CleanerUnlockInfo* supplier = GetSupplierUpgrades(objectId)) return supplier->level >= level;
  if (IsUnlockedItem(objectId)) return level == 1;
  // Here `id` is the hotel's, not the object's. The reception is recognised by its kind in the
  // balance, so a hotel without a balance gives false.
  const RemoteData* balance = The<HotelBalances>().Find(id);
  const bool isReception = balance && balance->KindOf(objectId) == UpgradeEventType::Reception;
  return isReception && static_cast<int>(unlockConcierge.size()) >= level;
}

// Even a mere query adds a default record for an unknown station, so the result is always usable
// but the saved list may grow.
SupplyStationInfo& HotelData::GetSupplyStationInfo(const std::string& id) {
  return FindOrAdd<&SupplyStationInfo::id>(supplyStations, id);
}

// Ends the building by clearing the state. The start, end and skipped times keep their last
// values.
void HotelData::LevelUpSupplyStation(const std::string& id) {
  SupplyStationInfo& station = GetSupplyStationInfo(id);
  station.supplyStationState = SupplyStationState::None;
  ++station.level;
}

// Stores the times and starts the building in one step, so a station in progress has its times
// set. The level stays as it is until LevelUpSupplyStation.
void HotelData::SetSupplyStationUpgradeCompleteTime(const std::string& id, engine::Date startTime,
                                                    engine::Date endTime) {
  SupplyStationInfo& station = GetSupplyStationInfo(id);
  station.upgradeStartTimeTicks = startTime.UnixTicks();
  station.upgradeCompleteTimeTicks = endTime.UnixTicks();
  station.supplyStationState = SupplyStationState::InProgress;
}

// Replaces the stored value; a caller that wants a sum has to add up before the call. The same
// goes for the next function.
void HotelData::SetSupplyStationSkippedRwTime(const std::string& id, int time) {
  GetSupplyStationInfo(id).skippedTimeRw = time;
}

void HotelData::SetSupplyStationSkippedHardTime(const std::string& id, int time) {
  GetSupplyStationInfo(id).skippedTimeHard = time;
}

// Changes the state only; the new level comes with LevelUpSupplyStation.
void HotelData::SetCompleteState(const std::string& id) {
  GetSupplyStationInfo(id).supplyStationState = SupplyStationState::BuildingComplete;
}

}  // namespace game
