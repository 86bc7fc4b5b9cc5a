#pragma once

#include <optional>
#include <vector>

#include "features/builder/Stations.h"

namespace game {
struct CurrencyChangeEvent;
}

namespace sim {

/// What a player does for the water and electricity of the open hotel.

/// Finished stations that wait to be opened, and those that would ease a shortage and can be built; the cheapest first.
std::vector<game::builder::Station> UsefulStations();
/// Whether the station only waits to be opened, or can be paid for now.
bool IsWorthATrip(const game::builder::Station& station);
/// The price of the station that the player needs and can't pay for yet; none when there is no such station.
std::optional<float> PriceToSaveFor();
/// Whether money went into a station.
bool IsForStation(const game::CurrencyChangeEvent& change);

}  // namespace sim
