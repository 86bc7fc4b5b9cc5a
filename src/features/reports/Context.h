#pragma once

#include <string>

#include "core/HotelId.h"
#include "kit/Publisher.h"

namespace game::reports {

/// The player and his hotel as they are now, as JSON; empty between hotels.
std::string DescribePlayer(kit::Context context);

/// "Hotel_1_2": the hotel, and how many times it was begun.
std::string NameOfRound(HotelId hotel);
/// "cockroach"; empty while there is none.
std::string NameOfLiveEvent();

}  // namespace game::reports
