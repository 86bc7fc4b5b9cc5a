/*
 * Gathers the record of one hotel visit while the simulation runs. Look is called in each step and
 * keeps track of guests and of rooms that lack supplies; Tell turns what has been seen so far into
 * figures and can be called repeatedly, since it replaces the fields it fills and leaves the watch
 * unchanged.
 */
#include "app/sim/Visit.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace sim {

namespace {

constexpr double kBearable = 120;  // seconds without water or electricity that the report ignores

double Now() { return engine::App::Get().time.now; }

}  // namespace

// Dividing by 6 gives tenths of a minute, which are rounded: 100 seconds become 16.67, then 17,
// then 1.7 minutes.
double ToMinute(double second) { return std::round(second / 6) / 10; }

void Visit::Wait::Describe(engine::Fields<Wait>& fields) {
  fields.Add<&Wait::reason>("reason").Add<&Wait::guests>("guests").Add<&Wait::average>("average").Add<&Wait::longest>(
      "longest");
}

void Visit::Shortage::Describe(engine::Fields<Shortage>& fields) {
  fields.Add<&Shortage::room>("room").Add<&Shortage::minute>("minute").Add<&Shortage::minutes>("minutes");
}

void Visit::Describe(engine::Fields<Visit>& fields) {
  fields.Add<&Visit::minute>("minute").Add<&Visit::hotel>("hotel").Add<&Visit::level>("level");
  fields.Add<&Visit::purchases>("purchases").Add<&Visit::guestsServed>("guestsServed").Add<&Visit::errors>("errors");
  fields.Add<&Visit::stuckGuests>("stuckGuests").Add<&Visit::waits>("waits").Add<&Visit::shortages>("shortages");
}

// Remembers the program's error count at the start, so that Tell can report only the errors logged
// since.
VisitWatch::VisitWatch() : _errorsBefore(engine::CountLoggedErrors()) {}

void VisitWatch::Look(game::GameSession& hotel) {
  if (!hotel.Hotel) return;
  _guests.Look(*hotel.Hotel);
  // Guests are watched in each step, but rooms only once a second of game time, so a shortage's
  // start and end can be late by about that much.
  if (Now() < _nextLook) return;
  _nextLook = Now() + 1;
  for (const auto& upgrader : hotel.Hotel->UpgradableObjects) {
    const auto* room = dynamic_cast<const game::RoomUpgrader*>(upgrader.Get());
    if (!room) continue;
    const auto lacking = _lacking.find(room->Id());
    if (!room->SufficientResources && lacking == _lacking.end()) _lacking[room->Id()] = Now();
    // Only a room that has its supplies again and was on record goes on from here. One just added
    // above still lacks them and stops at the first test.
    if (!room->SufficientResources || lacking == _lacking.end()) continue;
    EndShortage(room->Id(), lacking->second);
    _lacking.erase(lacking);
  }
}

void VisitWatch::EndShortage(const std::string& room, double since) {
  if (Now() - since > kBearable) _shortages.push_back({room, ToMinute(since), ToMinute(Now() - since)});
}

void VisitWatch::Tell(Visit& visit) const {
  visit.errors = engine::CountLoggedErrors() - _errorsBefore;
  visit.stuckGuests = _guests.Found();
  visit.waits.clear();
  for (const auto& [stay, guests] : _guests.Stays()) {
    double sum = 0, longest = 0;
    for (const auto& [guest, seconds] : guests) {
      sum += seconds;
      longest = std::max<double>(longest, seconds);
    }
    const auto count = static_cast<int>(guests.size());
    // The average is rounded to whole seconds, the longest is not: waits of 10 and 25 seconds give
    // 18 and 25.
    visit.waits.push_back({std::string(engine::ToName(stay)), count, std::round(sum / count), longest});
  }
  VisitWatch now = *this;  // shortages that still last count up to now
  // Works on the copy, so a shortage that still lasts is reported but keeps its start in the real
  // watch.
  for (const auto& [room, since] : _lacking) now.EndShortage(room, since);
  visit.shortages = now._shortages;
}

}  // namespace sim
