#pragma once

#include "economy/progress/RoomSupply.h"

/// Old saves whose rooms began to need water and electricity get the stations for it.
namespace game {

using RequiredSupply = SupplyAmounts;

/// By the highest need of a single object, as the first release of the stations counted.
RequiredSupply FindHighestNeeds(const HotelData& hotel, const RemoteData& balance);

/// Raises stations until they give this much, as far as the hotel's level allows. False when nothing was required.
bool CatchUpStations(HotelData& hotel, const RequiredSupply& required);

}  // namespace game
