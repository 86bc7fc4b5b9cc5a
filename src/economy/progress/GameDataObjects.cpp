/*
 * Reads and changes what is unlocked, upgraded and being built in the hotels, mostly by forwarding
 * to the saved HotelData records. Some functions work on currentHotel and currentRemoteData,
 * others find the hotel by its id. Supplier and cleaner upgrades mark the game as dirty, while
 * changes of supply stations call SaveNow themselves. The saved records hold only ids, levels,
 * states and times; what a station supplies or a staff level is worth is looked up in the balance
 * and in builderConfig.
 */
#include <algorithm>

#include "core/LowerCase.h"
#include "economy/ConditionInfo.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/GameData.h"

/// The saved state of the objects of a hotel.
namespace game {

namespace {

template <class T>
bool Contains(const std::vector<T>& list, const T& value) {
  return std::ranges::find(list, value) != list.end();
}

// Keeps the order of unlocking and leaves a known value where it is.
template <class T>
void AddOnce(std::vector<T>& list, const T& value) {
  if (!Contains(list, value)) list.push_back(value);
}

}  // namespace

bool GameData::IsUnlockedItem(const std::string& id) const { return Contains(currentHotel->unlockItems, id); }
void GameData::UnlockItem(const std::string& id) { AddOnce(currentHotel->unlockItems, id); }
// The number of entries serves as the level of the reception in IsUpgradeLevelReached, so a
// concierge must not be counted twice.
void GameData::UnlockConcierge(game::ConciergeId id) { AddOnce(currentHotel->unlockConcierge, id); }
void GameData::UnlockCleaner(CleanerId id) { AddOnce(currentHotel->unlockCleaner, id); }

// Sets the level to the given value and doesn't add to it.
void GameData::UpgradeSupplier(const std::string& name, int level) {
  currentHotel->UpgradeSupplier(name, level);
  Dirty();
}
// Null until the supplier's first upgrade. The pointer leads into the saved record, so whoever
// changes something through it has to call Dirty.
CleanerUnlockInfo* GameData::GetSupplierUnlockInfo(const std::string& name) const {
  return currentHotel->GetSupplierUpgrades(name);
}

void GameData::UpgradeCleaner(const std::string& id, int level) {
  currentHotel->UpgradeCleaner(id, level);
  Dirty();
}
CleanerUnlockInfo* GameData::GetCleanerUpgrades(const std::string& id) const {
  return currentHotel->GetCleanerUpgrades(id);
}

// Levels beyond the table use its last row: with 3 rows, level 5 gives index 2. The table must
// have at least one row, otherwise `at` throws.
const ConciergeUpgradeSpeedData& GameData::GetConciergeData() const {
  const auto& levels = currentRemoteData->conciergeUpgradeSpeedData;
  return levels.at(std::min<std::size_t>(levels.size() - 1, currentHotel->conciergeLevel));
}
const CleanerUpgradeSpeedData& GameData::GetCleanerData() const {
  const auto& levels = currentRemoteData->cleanerUpgradeSpeedData;
  return levels.at(std::min<std::size_t>(levels.size() - 1, currentHotel->cleanerLevel));
}

void GameData::UpgradeRoom(const std::string& id, int level, int variationNumber) {
  currentHotel->UpgradeRoom(id, level, variationNumber);
}

// None stands for the open hotel. Null means either that the hotel has no record or that the room
// was never upgraded.
RoomUnlockInfo* GameData::GetRoomUpgrades(const std::string& id, HotelId hotelId) const {
  const auto hotel = hotelId == HotelId::None ? currentHotel : FindHotel(hotelId);
  return hotel ? hotel->GetRoomUpgrades(id) : nullptr;
}

bool GameData::IsUpgradeLevelReached(const UpgradeLevelReachedConditionInfo& info) const {
  return IsUpgradeLevelReached(info.hotel, info.id, info.level);
}

// The first list that knows the object decides: a room at level 2 that is asked for level 3 gives
// false, and nothing further is looked at.
bool GameData::IsUpgradeLevelReached(const SavedGameData& game, HotelId hotelId, const std::string& objectId,
                                     int level) {
  const auto hotel = game.FindHotel(hotelId);
  if (!hotel) return false;
  if (const RoomUnlockInfo* room = hotel->GetRoomUpgrades(objectId)) return room->roomLevel >= level;
  if (const CleanerUnlockInfo* cleaner = hotel->GetCleanerUpgrades(objectId)) return cleaner->level >= level;
  if (const CleanerUnlockInfo* supplier = hotel->GetSupplierUpgrades(objectId)) return supplier->level >= level;
  // A plain item has no levels, so being unlocked counts as level 1 exactly; asking for level 2
  // gives false.
  if (Contains(hotel->unlockItems, objectId)) return level == 1;
  const bool isReception = ToLower(objectId).find("reception") != std::string::npos;
  // Each unlocked concierge is one level of the reception: two of them reach level 2, but not
  // level 3.
  return isReception && static_cast<int>(hotel->unlockConcierge.size()) >= level;
}

// The hotel must already have a saved record, here and in the supply functions that follow. A
// station asked for the first time is added to that record.
SupplyStationInfo& GameData::GetSupplyStationInfo(HotelId hotelId, const std::string& id) {
  return FindHotel(hotelId)->GetSupplyStationInfo(id);
}
void GameData::LevelUpSupplyStation(HotelId hotelId, const std::string& id) {
  FindHotel(hotelId)->LevelUpSupplyStation(id);
  SaveNow();
}
// Also puts the station in progress. SetSupplyCompleteState then marks it as built, and
// LevelUpSupplyStation raises the level and clears the state; the caller keeps this order.
void GameData::SetSupplyActionsTimes(HotelId hotelId, const std::string& id, engine::Date startTime,
                                     engine::Date endTime) {
  FindHotel(hotelId)->SetSupplyStationUpgradeCompleteTime(id, startTime, endTime);
  SaveNow();
}
void GameData::SetSupplySkippedRwTime(HotelId hotelId, const std::string& id, int time) {
  FindHotel(hotelId)->SetSupplyStationSkippedRwTime(id, time);
  SaveNow();
}
void GameData::SetSupplySkippedHardTime(HotelId hotelId, const std::string& id, int time) {
  FindHotel(hotelId)->SetSupplyStationSkippedHardTime(id, time);
  SaveNow();
}
void GameData::SetSupplyCompleteState(HotelId hotelId, const std::string& id) {
  FindHotel(hotelId)->SetCompleteState(id);
  SaveNow();
}

int GameData::GetCurrentSupplyValue(HotelId hotelId, SupplyType supplyType) const {
  return builderConfig->GetCurrentSupplyValue(*FindHotel(hotelId), supplyType);
}

engine::OrderedMap<HotelId, GameData::StationStates> GameData::GetAllStationsInAction() const {
  using enum SupplyStationState;
  engine::OrderedMap<HotelId, StationStates> hotels;
  for (const auto& hotel : savedGameData->hotelData) {
    // Creates the hotel's entry even if none of its stations is busy, so callers find every saved
    // hotel here, some with an empty map.
    StationStates& states = hotels[hotel->id];
    for (const auto& station : hotel->supplyStations) {
      const auto state = station->supplyStationState;
      // A completed building still counts, since its state is cleared only by
      // LevelUpSupplyStation.
      if (state == InProgress || state == BuildingComplete) states[station->id] = state;
    }
  }
  return hotels;
}

GameData::StationStates GameData::GetAllStationsInProgressByType(HotelId hotelId, SupplyType type) const {
  StationStates states;
  for (const auto& station : FindHotel(hotelId)->supplyStations) {
    if (station->supplyStationState != SupplyStationState::InProgress) continue;
    // The saved record doesn't know its type. A station that is no longer in the configuration is
    // left out.
    const SupplyStationConfig* config = builderConfig->FindStation(station->id);
    if (config && config->type == type) states[station->id] = station->supplyStationState;
  }
  return states;
}

const std::vector<SupplyStationConfig>& GameData::GetAllStations() const { return builderConfig->stations; }

const ResourcesConditionInfoByLevel* GameData::GetResourcesByLevel(HotelId hotel, const std::string& itemId,
                                                                   int level) const {
  const RemoteData* balance = FindBalance(hotel);
  // The hotel is looked up before its prestige is asked for; without a balance or a record the
  // result is null.
  return balance && FindHotel(hotel) ? balance->FindResources(GetHotelPrestige(hotel), itemId, level) : nullptr;
}

float GameData::GetRoomDecreaseCoeffForHotel(HotelId hotel) const {
  const RemoteData* balance = FindBalance(hotel);
  // A hotel without a balance gets the neutral factor 1.
  return balance ? balance->resourcesDecreaseRoomIncomeCoeff : 1;
}

}  // namespace game
