#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "features/live_events/LiveEvents.h"

/// What the publisher hears of live events.
namespace game::live_events {

/// "26_96": hours since the event began, and all of them; both rounded up.
std::string EventTime();

void ReportStart();
void ReportEnd();
/// The player opens the ranking ("hunt_open") or the goals ("goals_open").
void ReportOpened(const char* name);
void ReportGoal(const char* name, const Goal& goal);
void ReportCatch(int pointsBefore);
void ReportBarPoints(int points, int before, const std::string& source);
void ReportBarPaid(int size, int before, int tools);

}  // namespace game::live_events
