#pragma once

#include <string>

#include "features/live_events/LiveEvents.h"

namespace game {
struct CurrencyChangeEvent;
}

/// Reports to the publisher about live events.
namespace game::live_events {

/// "26_96": hours since the event began, and how many it lasts in all; both rounded up.
std::string EventTime();

void ReportStart();
void ReportEnd();
void ReportRankingOpened();
void ReportGoalsOpened();
/// "goals_reward_available" or "goals_reward_get".
void ReportGoal(const char* name, const Goal& goal);
void ReportCatch(int pointsBefore);
void ReportBarPoints(int points, int before, const std::string& source);
void ReportBarPaid(int size, int before, int tools);
/// `source`: "points" for a full bar, "hard" for gems, "ad_reward" for an advert.
void ReportToolsGot(int tools, int before, const char* source);

// --- The days of the heart ---

/// The player looks at the wheel ("lottery_open") or the shop ("valentine_shop_open").
void ReportOpenedHearts(const char* name);
void ReportWheelInfo();
void ReportWheelTurn(int progress);
void ReportHeartsSpent(int price, float before, const std::string& prize, float amount);
/// Reports tickets gained or spent, and hearts gained; `ReportHeartsSpent` reports the hearts spent.
void ReportHeartMoney(const CurrencyChangeEvent& change);

}  // namespace game::live_events
