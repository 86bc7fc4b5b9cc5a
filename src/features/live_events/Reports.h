#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/data/Fields.h"
#include "features/live_events/LiveEvents.h"

namespace game {
struct CurrencyChangeEvent;
}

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

/// From the shop or the box, for gems ("hard") or for an advert ("ad_reward").
void ReportToolsGot(int tools, int before, const char* source);

// --- The days of the heart ---

/// With how far the bar of the wheel is, unless `extra` says it.
void ReportHearts(const char* name, std::vector<std::int64_t> numbers, engine::Json extra = engine::Json::object());
/// The player looks at the wheel ("lottery_open") or the shop ("valentine_shop_open").
void ReportOpenedHearts(const char* name);
void ReportWheelInfo();
/// Tickets and hearts that come and go.
void ReportHeartMoney(const CurrencyChangeEvent& change);

}  // namespace game::live_events
