#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "features/live_events/hunt/Ways.h"
#include "features/live_events/offers/ToolBox.h"

namespace game {

/// Where in a hotel the creatures of live events run, and where the tool box for them stands.
struct EventGround {
  live_events::Ways ways;
  live_events::ToolBoxPlace toolBox;
};

/// Opens each hotel and buys everything in it twice: once as a player must (`CheckLevels`), and once in the order of
/// the levels at which things go on sale. In the second round it also explores, after each wing, all places that the
/// player can walk to. Reports where he gets out of the house, into what is closed, or stuck beside a door; everything
/// that can't be reached when it is for sale or has no price; and price tags where somebody must stand to work. Needs
/// content in "content", and no running engine. `takeGround` gets the places found for live events in each hotel.
using TakeGround = std::function<void(HotelId hotel, const EventGround& ground)>;
std::vector<std::string> CheckHotels(const std::vector<HotelId>& hotels, const TakeGround& takeGround = {});

}  // namespace game
