#pragma once

#include <vector>

#include "startup/RemoteData.h"

namespace startup {

class HotelsData;

/// The balance of all hotels as their designers wrote it (see HotelBalance), before any remote table.
std::vector<RemoteData> MakeAuthoredBalance(const HotelsData& hotelsData);

}  // namespace startup
