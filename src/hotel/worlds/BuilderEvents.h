#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/SupplyType.h"

/// What the hotels and the world of their supply stations tell each other, on the hotel's bus.
namespace game {

/// A station was begun, finished or opened: its hotel may have more to give now.
struct BuilderSupplyUpdateEvent {
  HotelId hotel = HotelId::None;
  std::string station;
  SupplyStationState state = SupplyStationState::None;  // of the level that is built; `None` once it was opened
};

/// The player wants to see the world above; with what lacks, also the station that gives more of it.
struct BuilderVisit {
  HotelId hotel = HotelId::None;  // the open one unless set
  std::vector<SupplyType> lacking;
};

/// A level of a station can be built that could not before.
struct StationAvailableEvent {
  HotelId hotel = HotelId::None;
  std::string station;
  int level = 0;  // that it has now
};

}  // namespace game
