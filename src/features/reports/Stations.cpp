/*
 * Turns events about supply stations into reports for the publisher. HearOfStations hands an event
 * to the handler that takes its type; the handler looks up the station's config and decides which
 * build the event is about, and Build puts the report together. Starts and ends share the list in
 * kInProgress: a station joins it when its start is told and leaves it when its end is noted, so a
 * repeated start or completion isn't reported again.
 */
#include "core/Collections.h"
#include "core/Saved.h"
#include "economy/MoneySourceTarget.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SupplyStations.h"
#include "features/reports/Telling.h"
#include "hotel/worlds/BuilderEvents.h"

/// Reports about the stations that supply water and electricity.
namespace game::reports {

namespace {

using engine::Json;

/// Stations whose start was reported, but not yet their completion.
const Saved<std::vector<std::string>> kInProgress{"TrackedStationsInProgress"};

std::string PlaceOf(const SupplyStationConfig& station) {
  if (station.type == SupplyType::None) return "";
  return game::PlaceOf(station.type == SupplyType::Water ? MoneySourceTarget::water_suply
                                                         : MoneySourceTarget::electricity_supply);
}

/// One build of a station.
struct Build {
  const SupplyStationConfig& station;
  int number = 0;  // from 0

  int Supply() const {
    // Past the last upgrade there is nothing to add: with 3 upgrades, builds 0 to 2 have an amount
    // and build 3 gives 0.
    return number < std::ssize(station.upgrades) ? station.upgrades[number].rewardAmountAdditive : 0;
  }
  const char* Action() const { return number > 0 ? "upgrade" : "unlock"; }

  void TellOfStart(const char* name) const {
    const Json extra = {{"action", Action()}, {"building", PlaceOf(station)}, {"supply", Supply()}};
    Publisher().TrackTagged(name, station.id, {number, 0}, {extra.dump()});
  }

  void TellOfEnd(const char* name, const char* how) const {
    const SupplyStationInfo saved = FindStation(*The<GameData>().FindHotel(station.hotelId), station.id);
    const float minutes = number < std::ssize(station.upgrades) ? station.upgrades[number].time : 0;
    // Rounded to whole seconds, not cut. For 1.5 minutes with skippedTimeHard 30 and skippedTimeRw
    // 20, the timer below is 90 - 30 - 20 = 40.
    const int seconds = static_cast<int>(std::nearbyint(minutes * 60));
    const Json extra = {{"action", Action()},
                        {"building", PlaceOf(station)},
                        {"how", how},
                        {"supply", Supply()},
                        {"timer", seconds - saved.skippedTimeHard - saved.skippedTimeRw},
                        {"reward", saved.skippedTimeRw},
                        {"hard", saved.skippedTimeHard}};
    Publisher().TrackTagged(name, station.id, {number, 0}, {extra.dump()});
  }
};

/// True when the station was in progress.
bool NoteEnd(const std::string& station) {
  auto running = kInProgress.Get();
  const bool wasRunning = std::erase(running, station) > 0;
  // Written back only if the station was on the list, so a second end changes nothing.
  if (wasRunning) kInProgress.Set(running);
  return wasRunning;
}

void StationChanged(const BuilderSupplyUpdateEvent& change) {
  const SupplyStationConfig* station = The<BuilderConfig>().FindStation(change.station);
  if (!station) return;
  const SupplyStationInfo saved = FindStation(*The<GameData>().FindHotel(change.hotel), change.station);
  if (change.state == SupplyStationState::InProgress) {
    auto running = kInProgress.Get();
    if (Contains(running, station->id)) return;
    running.push_back(station->id);
    kInProgress.Set(running);
    Build{*station, saved.level}.TellOfStart("supply_upgrade_started");
  } else if (change.state == SupplyStationState::BuildingComplete) {
    // Here the saved level is taken as not raised yet, in the branch below as raised already. The
    // first build is number 0 in both: from level 0 here, from level 1 there.
    if (NoteEnd(station->id)) Build{*station, saved.level}.TellOfEnd("supply_upgrade_completed", "timer");
  } else {
    // Must come before the level check, so that the station leaves the list even when nothing is
    // reported.
    const bool wasSkipped = NoteEnd(station->id);  // if it was still in progress, the player has skipped the rest
    if (saved.level == 0) return;                  // nothing is built
    const Build build{*station, saved.level - 1};
    // Hard currency wins when both ways of skipping were used.
    const char* how = !wasSkipped ? "timer" : saved.skippedTimeHard > 0 ? "hard_currency" : "reward";
    if (wasSkipped) build.TellOfEnd("supply_upgrade_completed", how);
    build.TellOfEnd("supply_upgrade_claimed", how);
  }
}

void StationCanGrow(const StationAvailableEvent& chance) {
  const SupplyStationConfig* station = The<BuilderConfig>().FindStation(chance.station);
  if (station) Build{*station, chance.level}.TellOfStart("supply_upgrade_available");
}

}  // namespace

void HearOfStations(const IEvent& evt) {
  On(evt, StationChanged);
  On(evt, StationCanGrow);
}

}  // namespace game::reports
