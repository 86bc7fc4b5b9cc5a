#pragma once

#include <string>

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
/// By the player.
void ReportRankingOpened();
void ReportGoalsOpened();
/// "goals_reward_available" or "goals_reward_get".
void ReportGoal(const char* name, const Goal& goal);
void ReportCatch(int pointsBefore);
void ReportBarPoints(int points, int before, const std::string& source);
void ReportBarPaid(int size, int before, int tools);
/// From the bar ("points"), the shop or the box: for gems ("hard") or for an advert ("ad_reward").
void ReportToolsGot(int tools, int before, const char* source);

// --- The days of the heart ---

/// The player looks at the wheel ("lottery_open") or the shop ("valentine_shop_open").
void ReportOpenedHearts(const char* name);
void ReportWheelInfo();
void ReportWheelTurn(int progress);
void ReportHeartsSpent(int price, float before, const std::string& prize, float amount);
/// Tickets and hearts that come, and tickets that go.
void ReportHeartMoney(const CurrencyChangeEvent& change);

}  // namespace game::live_events
