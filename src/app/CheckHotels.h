#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"

namespace game {

/// Opens each hotel and buys all of it in the order of its prices. Names everything that can't be reached when it is for
/// sale, that has no price, or that is for sale where somebody must stand to work. Needs content in "content", and no
/// engine beside it.
std::vector<std::string> CheckHotels(const std::vector<HotelId>& hotels);

}  // namespace game
