#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/data/Fields.h"
#include "hotel/Reminders.h"

/// Which note comes when, while the player is away. All times are those that the device shows.
namespace game::notifications {

/// A kind of note, as the remote document "Notifications" lists it. Delays are minutes from now, times of day minutes
/// after midnight; 0: no bound. Lists of variants have commas.
struct Notification {
  std::string ID;
  int Priority = 0;  // the smaller wins
  int IsRepeat = 0;  // 0: once
  int MinTimeDelay = 0, MaxTimeDelay = 0;
  int StartSheduleTime = 0, EndSheduleTime = 0;
  std::string ImageID, TitleText, BodyText;
  static void Describe(engine::Fields<Notification>& fields);
};

/// A note at its time.
struct NotificationToSend {
  game::notifications::Notification Notification;
  engine::Date TimeToSend;
  int ImageIDNumber = 0, TitleTextNumber = 0, BodyTextNumber = 0;
  std::string ImageID, TitleText, BodyText;  // of the chosen variant; texts by key
  int SlotNumber = 0;
  int UniqueID = 0;
  static void Describe(engine::Fields<NotificationToSend>& fields);
};

/// The moments at which a note may come: each so many minutes after the last one, and never in the night. "120,240",
/// "22,9".
std::vector<engine::Date> FindSlots(engine::Date now, const std::string& delays, const std::string& night);

/// Gives each moment its most important note. `random` draws from 0 to below its argument.
std::vector<NotificationToSend> Plan(engine::Date now, const std::vector<engine::Date>& slots,
                                     const std::vector<Notification>& kinds, const std::vector<Reminder>& reminders,
                                     const std::function<int(int)>& random);

}  // namespace game::notifications
