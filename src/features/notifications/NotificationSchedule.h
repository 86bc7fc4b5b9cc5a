#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/data/Fields.h"
#include "hotel/Reminders.h"

/// Which notification comes when, while the player is away. All times are those that the device shows.
namespace game::notifications {

/// A kind of notification, as the remote document "Notifications" lists it. Delays are minutes from now, times of day
/// are minutes after midnight; 0 means no limit. Variants are separated by commas.
struct Notification {
  std::string ID;
  int Priority = 0;  // the smaller wins
  int IsRepeat = 0;  // 0: once
  int MinTimeDelay = 0, MaxTimeDelay = 0;
  int StartSheduleTime = 0, EndSheduleTime = 0;
  std::string ImageID, TitleText, BodyText;
  static void Describe(engine::Fields<Notification>& fields);
};

/// A planned notification: its kind, its time and the texts chosen for it.
struct NotificationToSend {
  game::notifications::Notification Notification;
  engine::Date TimeToSend;
  int ImageIDNumber = 0, TitleTextNumber = 0, BodyTextNumber = 0;
  std::string ImageID, TitleText, BodyText;  // of the chosen variant; the texts are keys
  int SlotNumber = 0;
  int UniqueID = 0;
  static void Describe(engine::Fields<NotificationToSend>& fields);
};

/// The times at which a notification may come. `delays` are the minutes from one to the next, as in "120,240"; `night`
/// gives the hours between which none comes, as in "22,9".
std::vector<engine::Date> FindSlots(engine::Date now, const std::string& delays, const std::string& night);

/// Chooses the most important notification for each of the times. `random` returns a number from 0 to below its
/// argument.
std::vector<NotificationToSend> Plan(engine::Date now, const std::vector<engine::Date>& slots,
                                     const std::vector<Notification>& kinds, const std::vector<Reminder>& reminders,
                                     const std::function<int(int)>& random);

}  // namespace game::notifications
