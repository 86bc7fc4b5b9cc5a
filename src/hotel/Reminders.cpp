/*
 * Keeps a list of functions that features supply, and calls them in turn to collect reminders.
 */
#include "hotel/Reminders.h"

#include <cmath>

#include "engine/base/Log.h"

namespace game {

namespace {

// Created at first use, so registration doesn't depend on the order in which globals are
// initialised.
std::vector<std::function<std::vector<Reminder>()>>& Finders() {
  static std::vector<std::function<std::vector<Reminder>()>> finders;
  return finders;
}

}  // namespace

// 90 seconds are 1.5 minutes and give 2.
int ToDelay(engine::TimeSpan time) { return static_cast<int>(std::ceil(time.TotalMinutes())); }

void RegisterReminders(std::function<std::vector<Reminder>()> find) { Finders().push_back(std::move(find)); }

std::vector<Reminder> FindReminders() {
  std::vector<Reminder> all;
  for (const auto& find : Finders()) {
    // Inside the loop, so that the next finder still gets its turn after an exception.
    try {
      for (Reminder& reminder : find()) all.push_back(std::move(reminder));
    } catch (const std::exception& error) {
      engine::LogError("A reminder can't be made: {}", error.what());
    }
  }
  return all;
}

}  // namespace game
