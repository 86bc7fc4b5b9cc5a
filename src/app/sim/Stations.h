#pragma once

#include <optional>
#include <vector>

#include "features/builder/Stations.h"

namespace game {
struct CurrencyChangeEvent;
}

namespace sim {

/// What a player does for the water and electricity of the open hotel.

/// Finished ones that wait to be opened, and those that would end a shortage and can be built; what costs least first.
std::vector<game::builder::Station> UsefulStations();
/// Opens at a touch, or is for sale and can be paid.
bool IsWorthATrip(const game::builder::Station& station);
/// He keeps his money together for it; none when nothing lacks.
std::optional<float> PriceToSaveFor();
/// Whether money went into a station.
bool IsForStation(const game::CurrencyChangeEvent& change);

}  // namespace sim
