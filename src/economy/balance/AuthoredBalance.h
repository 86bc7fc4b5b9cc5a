#pragma once

#include <vector>

#include "economy/balance/RemoteData.h"

namespace game {

class HotelsData;

/// The balance of all hotels as their designers wrote it (see HotelBalance), before any remote table.
std::vector<RemoteData> MakeAuthoredBalance(const HotelsData& hotelsData);

}  // namespace game
