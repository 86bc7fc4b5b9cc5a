#pragma once

#include "economy/progress/HotelData.h"

/// The rules of the stations that give a hotel water and electricity. Builds go on while the player is away; a finished
/// level waits until he opens it.
namespace game {
struct SupplyStationConfig;
struct UpgradeInfo;

/// Whether the next level may be built.
enum class NextLevel { None, WaitsForHotel, Open };  // `WaitsForHotel`: only the hotel's level is too low

NextLevel FindNextLevel(const SupplyStationConfig& station, const HotelData& hotel);
/// The running build, or else the next one; null at the highest level.
const UpgradeInfo* FindNextBuild(const SupplyStationConfig& station, const HotelData& hotel);
/// A copy of the hotel's record, or a new one at level 0.
SupplyStationInfo FindStation(const HotelData& hotel, const std::string& id);

// --- A running build; times are local ---
void StartBuild(HotelData& hotel, const SupplyStationConfig& station, engine::Date now);
engine::TimeSpan BuildTimeLeft(const SupplyStationInfo& station, engine::Date now);
/// From 0 to 1; a little above 0 at the start, so that there is something to see.
float BuildProgress(const SupplyStationInfo& station, engine::Date now);
/// Brings the end of a build closer, after an advert. The state of the station doesn't change, even if the time is up
/// now.
void ShortenBuild(SupplyStationInfo& station, engine::TimeSpan by, engine::Date now);
/// Marks the builds whose time is up as complete, so that setting the clock back doesn't undo them. Returns the ids of
/// their stations.
std::vector<std::string> FinishBuilds(HotelData& hotel, engine::Date now);

}  // namespace game
