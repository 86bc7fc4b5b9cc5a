#pragma once

#include "economy/progress/HotelData.h"

/// The rules of the stations that give a hotel water and electricity. They grow while the player is away: a build ends
/// at a time, and its level waits until it is opened.
namespace game {
struct SupplyStationConfig;
struct UpgradeInfo;

/// Whether the next level may be built.
enum class NextLevel { None, WaitsForHotel, Open };  // `WaitsForHotel`: only the hotel's level is too low

NextLevel FindNextLevel(const SupplyStationConfig& station, const HotelData& hotel);
/// The build that comes next, or runs; none at the highest level.
const UpgradeInfo* FindNextBuild(const SupplyStationConfig& station, const HotelData& hotel);
/// The same record as in the hotel, or one at level 0.
SupplyStationInfo FindStation(const HotelData& hotel, const std::string& id);

// --- A running build; times are local ---
void StartBuild(HotelData& hotel, const SupplyStationConfig& station, engine::Date now);
engine::TimeSpan BuildTimeLeft(const SupplyStationInfo& station, engine::Date now);
/// From 0 to 1, with a little to be seen from the start.
float BuildProgress(const SupplyStationInfo& station, engine::Date now);
/// Moves the end closer for an advert; what is over is finished by `FinishBuilds`.
void ShortenBuild(SupplyStationInfo& station, engine::TimeSpan by, engine::Date now);
/// Those whose time is up wait to be opened from now on, whatever the clock says later. Gives their ids.
std::vector<std::string> FinishBuilds(HotelData& hotel, engine::Date now);

}  // namespace game
