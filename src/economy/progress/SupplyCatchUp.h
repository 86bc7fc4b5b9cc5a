#pragma once

#include "economy/SupplyType.h"
#include "engine/base/OrderedMap.h"

namespace game {
struct HotelData;
struct RemoteData;
}  // namespace game

/// Old saves whose rooms began to need water and electricity get the stations for it.
namespace game {

using RequiredSupply = engine::OrderedMap<SupplyType, int>;

/// By the highest need of a single object, as the first release of the stations counted.
RequiredSupply FindHighestNeeds(const HotelData& hotel, const RemoteData& balance);
/// By the sum of what all rooms need.
RequiredSupply SumRoomNeeds(const HotelData& hotel, const RemoteData& balance);

/// Raises stations until they give this much, as far as the hotel's level allows. False when nothing was required.
bool CatchUpStations(HotelData& hotel, const RequiredSupply& required);

}  // namespace game
