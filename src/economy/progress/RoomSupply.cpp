/*
 * Weighs the water and electricity that rooms need against what a hotel has. Needs are looked up
 * per room and level, and supply is the value from the builder configuration plus an extra amount
 * held in memory. To find the rooms that go short, the levels are replayed in the order of
 * purchase against a running total, so earlier purchases are served first.
 */
#include "economy/progress/RoomSupply.h"

#include <algorithm>
#include <map>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/HotelData.h"

namespace game {

namespace {

/// Older releases had no designs and stored none: the lowest levels, which lack one, count as ordinary.
int DesignOf(const RoomUnlockInfo& room, int step) {
  // Stored designs belong to the highest levels: with level 3 and one design stored, steps 0 and 1
  // give 0 and step 2 reads entry 0.
  const int missing = std::max(0, room.roomLevel - static_cast<int>(room.usedItemsSequence.size()));
  return step < missing ? 0 : room.usedItemsSequence[step - missing];
}

void GoShort(RoomsBySupply& rooms, const std::string& room, const std::vector<SupplyType>& lacking) {
  std::erase(rooms.sufficient, room);
  AddOnce(rooms.insufficient, room);
  // Keeps both lists the same length, since a room and the types it lacks share an index.
  rooms.lacking.resize(rooms.insufficient.size());
  auto& types = rooms.lacking[std::ranges::find(rooms.insufficient, room) - rooms.insufficient.begin()];
  for (const SupplyType type : lacking) AddOnce(types, type);
}

}  // namespace

SupplyAmounts GetRoomRequirements(const HotelData& hotel, const RemoteData& balance, const std::string& roomId,
                                  int level) {
  SupplyAmounts needs;
  const RoomUnlockInfo* room = hotel.GetRoomUpgrades(roomId);
  if (!room) return needs;
  // A negative level sums all levels bought; otherwise only that one counts, and levels start at 1
  // while steps start at 0. For level 2 of a room at level 3, only step 1 runs. A level not yet
  // bought gives no needs.
  const int end = level < 0 ? room->roomLevel : std::min(level, room->roomLevel);
  for (int step = level < 0 ? 0 : level - 1; step < end; ++step) {
    const auto* row = balance.FindResources(hotel.prestigeLevel, roomId, step);
    if (!row) continue;
    const bool isPaid = The<RoomUpgradeData>().IsPaidDesign(hotel.id, step, DesignOf(*room, step));
    for (const ResourceAmount& need : isPaid ? row->infosVip : row->infos) AddOrCreate(needs, need.type, need.amount);
  }
  return needs;
}

SupplyAmounts SumRoomNeeds(const HotelData& hotel, const RemoteData& balance) {
  SupplyAmounts needs;
  for (const auto& room : hotel.unlockedRooms) AddRange(needs, GetRoomRequirements(hotel, balance, room->roomId));
  return needs;
}

SupplyAmounts GetAvailableSupply(const HotelData& hotel) {
  SupplyAmounts supply;
  for (const SupplyType type : {SupplyType::Electricity, SupplyType::Water}) {
    supply[type] = The<BuilderConfig>().GetCurrentSupplyValue(hotel, type);
  }
  AddRange(supply, ExtraSupply(hotel.id));
  return supply;
}

// Returns a reference, so callers can change the amount in place. It starts out empty for each
// hotel and lasts only as long as the program runs.
SupplyAmounts& ExtraSupply(HotelId hotel) {
  static std::map<HotelId, SupplyAmounts> extra;
  return extra[hotel];
}

SupplyAmounts GetSupplyBalance(const HotelData& hotel, const SupplyAmounts& needs) {
  SupplyAmounts balance;
  for (const auto& [type, supply] : GetAvailableSupply(hotel)) {
    // Negative results are shortages: supply 5 and need 8 give -3. A type with neither need nor
    // supply gets no entry.
    const int* need = needs.Find(type);
    if (need || supply != 0) balance[type] = supply - (need ? *need : 0);
  }
  return balance;
}

/// First the levels whose order older releases didn't save, then the others in the order in which they were bought.
std::vector<RoomUnlockOrderInfo> GetRoomsUnlockOrder(const HotelData& hotel) {
  std::vector<RoomUnlockOrderInfo> order;
  for (const auto& room : hotel.unlockedRooms) {
    for (int level = 1; level <= room->roomLevel; ++level) {
      const bool isNoted = std::ranges::any_of(hotel.roomsUpgradeOrder, [&](const RoomUnlockOrderInfo& noted) {
        return noted.roomId == room->roomId && noted.roomLevel == level;
      });
      // If a room at level 3 has only level 3 noted, levels 1 and 2 go in here, ahead of all noted
      // ones.
      if (!isNoted) order.push_back({room->roomId, level});
    }
  }
  order.insert(order.end(), hotel.roomsUpgradeOrder.begin(), hotel.roomsUpgradeOrder.end());
  return order;
}

RoomsBySupply SortRoomsBySupply(const HotelData& hotel, const RemoteData& balance) {
  RoomsBySupply rooms;
  SupplyAmounts total;
  const SupplyAmounts supply = GetAvailableSupply(hotel);
  for (const auto& [room, level] : GetRoomsUnlockOrder(hotel)) {
    std::vector<SupplyType> lacking;
    for (const auto& [type, need] : GetRoomRequirements(hotel, balance, room, level)) {
      // The total grows even when a level goes short, so later levels that need the same type go
      // short too. With supply 10 and needs of 6, 5 and 2, the totals are 6, 11 and 13: the second
      // and third lack it.
      AddOrCreate(total, type, need);
      const int* available = supply.Find(type);
      if (need > 0 && (!available || *available < total[type])) lacking.push_back(type);
    }
    if (lacking.empty()) {
      AddOnce(rooms.sufficient, room);
    } else {
      GoShort(rooms, room, lacking);
    }
  }
  return rooms;
}

}  // namespace game
