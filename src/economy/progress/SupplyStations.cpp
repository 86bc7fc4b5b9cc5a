/*
 * Decides when a station may be built higher, and follows a build by its stored start and end.
 * `StartBuild` writes both times; time left and progress are worked out from them on request, so
 * nothing has to run in between. `ShortenBuild` moves only the end. `FinishBuilds` turns a build
 * whose time is up into `BuildingComplete`, but doesn't raise the level.
 */
#include "economy/progress/SupplyStations.h"

#include <algorithm>

#include "core/Deadline.h"
#include "core/ServiceLocator.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/RemoteData.h"

namespace game {

namespace {

int FullLevelOf(const HotelData& hotel) {
  const RemoteData* balance = The<HotelBalances>().Find(hotel.id);
  const int levels = balance ? static_cast<int>(balance->hotelStarsInfoByPrestige.size()) : 0;
  // Counts levels across prestiges: with 5 levels in each, level 3 at prestige 2 is 3 + 5 * 2 =
  // 13.
  return hotel.upgradeLevel + levels * hotel.prestigeLevel;
}

engine::Date EndOf(const SupplyStationInfo& station) {
  return engine::Date::FromUnixTicks(station.upgradeCompleteTimeTicks);
}

bool IsOver(const SupplyStationInfo& station, engine::Date now) {
  return game::IsOver(EndOf(station), now, {station.upgradeCompleteTimeTicks - station.upgradeStartTimeTicks});
}

}  // namespace

SupplyStationInfo FindStation(const HotelData& hotel, const std::string& id) {
  const auto found = std::ranges::find_if(hotel.supplyStations, [&](const auto& station) { return station->id == id; });
  return found == hotel.supplyStations.end() ? SupplyStationInfo{.id = id} : **found;
}

const UpgradeInfo* FindNextBuild(const SupplyStationConfig& station, const HotelData& hotel) {
  const int level = FindStation(hotel, station.id).level;
  // The present level is the index of the next upgrade: a station at level 0 builds `upgrades[0]`.
  return level >= 0 && level < std::ssize(station.upgrades) ? &station.upgrades[level] : nullptr;
}

NextLevel FindNextLevel(const SupplyStationConfig& station, const HotelData& hotel) {
  const UpgradeInfo* build = FindNextBuild(station, hotel);
  if (!build || !build->unlockCondition) return NextLevel::None;
  const auto& [other, otherLevel] = *build->unlockCondition;
  // A station at level 1 needs prestige 1 for its next level, and the other station must have
  // reached the level named in the condition.
  const bool isReady =
      hotel.prestigeLevel >= FindStation(hotel, station.id).level && FindStation(hotel, other).level >= otherLevel;
  if (!isReady) return NextLevel::None;
  // The required level is one higher than the full level that meets it: 4 is met by 3.
  return FullLevelOf(hotel) >= build->hotelLevelToUnlock - 1 ? NextLevel::Open : NextLevel::WaitsForHotel;
}

// --- A running build ---

void StartBuild(HotelData& hotel, const SupplyStationConfig& station, engine::Date now) {
  hotel.SetSupplyStationSkippedRwTime(station.id, 0);
  hotel.SetSupplyStationSkippedHardTime(station.id, 0);
  // Call this only while there is a next level, as the upgrade is read without a check for null.
  const float minutes = FindNextBuild(station, hotel)->time;
  hotel.SetSupplyStationUpgradeCompleteTime(station.id, now, now + engine::TimeSpan::FromMinutes(minutes));
}

engine::TimeSpan BuildTimeLeft(const SupplyStationInfo& station, engine::Date now) {
  return IsOver(station, now) ? engine::TimeSpan() : EndOf(station) - now;
}

float BuildProgress(const SupplyStationInfo& station, engine::Date now) {
  constexpr double kHeadStart = 0.05;
  const double whole =
      engine::TimeSpan{station.upgradeCompleteTimeTicks - station.upgradeStartTimeTicks}.TotalSeconds();
  // A build without a length counts as done, which also avoids dividing by zero.
  if (whole <= 0) return 1;
  const double done = whole - BuildTimeLeft(station, now).TotalSeconds();
  // Halfway through, this gives (0.5 + 0.05) / 1.05, about 0.52; at the start, about 0.05. The
  // limits also catch a clock that was set back before the start.
  return static_cast<float>(std::clamp((done / whole + kHeadStart) / (1 + kHeadStart), 0.0, 1.0));
}

void ShortenBuild(SupplyStationInfo& station, engine::TimeSpan by, engine::Date now) {
  // No more is skipped than is left. Of a 100 second build with 60 left, skipping 30 leaves 30 of
  // 70, so the progress rises as well.
  const engine::TimeSpan skipped = std::min(by, BuildTimeLeft(station, now));
  station.skippedTimeRw += static_cast<int>(std::nearbyint(skipped.TotalSeconds()));
  station.upgradeCompleteTimeTicks -= skipped.ticks;
}

std::vector<std::string> FinishBuilds(HotelData& hotel, engine::Date now) {
  std::vector<std::string> finished;
  for (const auto& station : hotel.supplyStations) {
    // Only running builds are looked at, so each one is reported once.
    if (station->supplyStationState != SupplyStationState::InProgress || !IsOver(*station, now)) continue;
    station->supplyStationState = SupplyStationState::BuildingComplete;
    finished.push_back(station->id);
  }
  return finished;
}

}  // namespace game
