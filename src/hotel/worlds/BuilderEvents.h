#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/SupplyType.h"

/// What the hotels and the world of their supply stations tell each other, on the hotel's event bus.
namespace game {

/// The building of a station's next level has begun, was shortened or is finished, or the player has opened that level:
/// its hotel may have more supplies now.
struct BuilderSupplyUpdateEvent {
  HotelId hotel = HotelId::None;
  std::string station;
  SupplyStationState state = SupplyStationState::None;  // `None` once the new level was opened
};

/// The player wants to see the world above the hotels. If he needs more of some supplies, `lacking` names them, and he
/// is also shown a station for them.
struct BuilderVisit {
  HotelId hotel = HotelId::None;  // the open one unless set
  std::vector<SupplyType> lacking;
};

/// A level of a station can be built that could not before.
struct StationAvailableEvent {
  HotelId hotel = HotelId::None;
  std::string station;
  int level = 0;  // the station's present level
};

}  // namespace game
