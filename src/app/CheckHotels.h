#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "features/live_events/hunt/Ways.h"

namespace game {

/// Opens each hotel and buys all of it in the order of its prices. Names everything that can't be reached when it is
/// for sale, that has no price, or that is for sale where somebody must stand to work. Needs content in "content", and
/// no engine beside it. `takeWays` gets the ways on which creatures could run in each.
using TakeWays = std::function<void(HotelId hotel, const live_events::Ways& ways)>;
std::vector<std::string> CheckHotels(const std::vector<HotelId>& hotels, const TakeWays& takeWays = {});

}  // namespace game
