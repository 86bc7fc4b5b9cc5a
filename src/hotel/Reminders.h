#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Date.h"

namespace game {

/// A reason to remind the player who is away: the kind of note (the remote document "Notifications" says how it looks),
/// and the minutes from now before which it would come too early.
struct Reminder {
  std::string id;
  int minDelay = 0;
};

/// Whole minutes, so that no note comes before its reason.
int ToDelay(engine::TimeSpan time);

/// Features tell theirs in `Register`; they are asked each time the player leaves.
void RegisterReminders(std::function<std::vector<Reminder>()> find);
/// In the order in which they were registered. An error of one costs only its own.
std::vector<Reminder> FindReminders();

}  // namespace game
