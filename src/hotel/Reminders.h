#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Date.h"

namespace game {

/// A reason to notify a player who is away. `id` is the kind of notification (the remote document "Notifications" says
/// how it looks), `minDelay` the earliest time for it, in minutes from now; 0: as that document says.
struct Reminder {
  std::string id;
  int minDelay = 0;
};

/// Rounds up to whole minutes, so that no notification comes before its reason.
int ToDelay(engine::TimeSpan time);

/// Called in a feature's `Register`; `find` is then asked for reminders each time the player leaves.
void RegisterReminders(std::function<std::vector<Reminder>()> find);
/// In the order in which they were registered. A feature that throws loses only its own reminders.
std::vector<Reminder> FindReminders();

}  // namespace game
