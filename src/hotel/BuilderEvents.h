#pragma once

#include <memory>
#include <vector>

#include "core/HotelId.h"
#include "economy/CurrencyEvents.h"
#include "economy/SupplyType.h"
#include "engine/base/OrderedMap.h"

/// What the hotel and the world of its supply stations tell each other, on the hotel's bus.
namespace game {

/// A station has changed: begun, finished or claimed.
struct BuilderSupplyUpdateEvent {
  HotelId hotel = HotelId::None;  // that it supplies
  SupplyType type = SupplyType::None;
  SupplyStationState state = SupplyStationState::None;
  engine::Ref<engine::Node> station;  // icons fly from there
};

/// Supply less need, by kind.
struct OnResourcesBalanceUpdated {
  HotelId hotel = HotelId::None;
  engine::OrderedMap<SupplyType, int> newValues;
  std::shared_ptr<MoneyFlightInfo> moneyFlight;  // none: the numbers jump
  bool inverseFlight = false;                    // from the counter to a room
};

/// The player wants to see the stations of these kinds.
struct VisitBuilder {
  std::vector<SupplyType> stationsTypesToShow;
};

}  // namespace game
