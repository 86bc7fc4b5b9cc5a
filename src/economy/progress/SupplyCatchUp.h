#pragma once

#include "economy/progress/RoomSupply.h"

/// Raises the stations of old saves to what is needed now: their rooms used to need less water and electricity, or
/// none.
namespace game {

using RequiredSupply = SupplyAmounts;

/// The highest need of any single object, not the sum of all: the first release with stations counted like that.
RequiredSupply FindHighestNeeds(const HotelData& hotel, const RemoteData& balance);

/// Raises stations until they give this much, as far as the hotel's level allows. False when nothing was required.
bool CatchUpStations(HotelData& hotel, const RequiredSupply& required);

}  // namespace game
