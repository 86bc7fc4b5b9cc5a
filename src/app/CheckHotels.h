#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "features/live_events/hunt/Ways.h"
#include "features/live_events/offers/ToolBox.h"

namespace game {

/// What live events need in a hotel.
struct EventGround {
  live_events::Ways ways;
  live_events::ToolBoxPlace toolBox;
};

/// Opens each hotel and buys all of it, once as a player must (`CheckLevels`), and once in the order of its prices;
/// after each wing the player is walked over all ground. Names where he gets out of the house or into what is closed,
/// or sticks beside a door, and everything that can't be reached when it is for sale, that has no price, or that is for
/// sale where somebody must stand to work. Needs content in "content", and no engine beside it. `takeGround` gets where
/// in each creatures could run and the box with tools could stand.
using TakeGround = std::function<void(HotelId hotel, const EventGround& ground)>;
std::vector<std::string> CheckHotels(const std::vector<HotelId>& hotels, const TakeGround& takeGround = {});

}  // namespace game
