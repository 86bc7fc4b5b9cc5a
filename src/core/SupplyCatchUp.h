#pragma once

#include "builder/SupplyType.h"
#include "engine/base/OrderedMap.h"

namespace progression {
struct RoomUpgradeData;
}
namespace startup {
class GameData;
struct HotelData;
struct RemoteData;
}  // namespace startup

/// Old saves whose rooms began to need water and electricity get the stations for it.
namespace core {

using RequiredSupply = engine::OrderedMap<builder::SupplyType, int>;

/// By the highest need of a single object, as the first release of the stations counted.
RequiredSupply FindHighestNeeds(const startup::HotelData& hotel, const startup::RemoteData& balance);
/// By the sum of what all rooms need.
RequiredSupply SumRoomNeeds(const startup::HotelData& hotel, const startup::RemoteData& balance,
                            const progression::RoomUpgradeData& designs);

/// Raises stations until they give this much, as far as the hotel's level allows. False when nothing was required.
bool CatchUpStations(startup::HotelData& hotel, const RequiredSupply& required, const startup::GameData& data);

}  // namespace core
