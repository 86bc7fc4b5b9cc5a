#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/SupplyType.h"
#include "engine/base/OrderedMap.h"

namespace game {
struct HotelData;
struct RemoteData;
struct RoomUnlockOrderInfo;

/// What the rooms of any hotel need of water and electricity, and which of them get it. Rooms are served in the order
/// in which their levels were bought, so the latest are the first to go short.

using SupplyAmounts = engine::OrderedMap<SupplyType, int>;

struct RoomsBySupply {
  std::vector<std::string> sufficient;  // a room that is supplied again after a shortage is in both lists
  std::vector<std::string> insufficient;
  std::vector<std::vector<SupplyType>> lacking;  // for each room in `insufficient`: what it lacks
};

/// What the step to this level needs; without a level, what all steps of the room need together.
SupplyAmounts GetRoomRequirements(const HotelData& hotel, const RemoteData& balance, const std::string& roomId,
                                  int level = -1);
SupplyAmounts SumRoomNeeds(const HotelData& hotel, const RemoteData& balance);
/// What the built stations give: electricity, then water.
SupplyAmounts GetAvailableSupply(const HotelData& hotel);
/// For developers: supply that is added to what the stations give, until the game ends.
SupplyAmounts& ExtraSupply(HotelId hotel);
/// Supply minus need. Types that are neither needed nor available are left out.
SupplyAmounts GetSupplyBalance(const HotelData& hotel, const SupplyAmounts& needs);

std::vector<RoomUnlockOrderInfo> GetRoomsUnlockOrder(const HotelData& hotel);
RoomsBySupply SortRoomsBySupply(const HotelData& hotel, const RemoteData& balance);

}  // namespace game
