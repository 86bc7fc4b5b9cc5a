/*
 * Compares the planned notifications with what happened and reports the result to the publisher.
 * Both functions first wait for the permission, which goes into each report, and then pick from
 * the plan: by time for those delivered, by id for the one clicked. They take the plan by value,
 * as a reference might not outlive the wait.
 */
#include "features/notifications/NotificationReports.h"

#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "engine/App.h"
#include "kit/Kit.h"

namespace game::notifications {

namespace {

/// "3" of "notification_title_daily_3".
std::string VariantOf(const std::string& key) { return key.substr(key.rfind('_') + 1); }

// Slots are counted from 1 in the report, so slot 0 is sent as 1. A key without an underscore is
// sent whole as its variant.
void Report(const char* event, const NotificationToSend& note, kit::NotificationPermission permission) {
  const engine::Json json = {{"ID", nullptr},  // the id is sent as the report's tag instead
                             {"icon_id", note.ImageID},
                             {"title_id", VariantOf(note.TitleText)},
                             {"description_id", VariantOf(note.BodyText)},
                             {"slot_number", note.SlotNumber + 1},
                             {"sent_time", note.TimeToSend.ToText()},
                             {"allow_notifications", static_cast<int>(permission)}};
  kit::Kit::Get().publisher.TrackTagged(event, note.Notification.ID, {0, 0}, {json.dump()});
}

}  // namespace

engine::Task<> ReportDelivered(std::vector<NotificationToSend> planned) {
  const kit::NotificationPermission permission = co_await kit::Kit::Get().notifications.Permission();
  for (const NotificationToSend& note : planned) {
    // What is still to come by the device's clock isn't reported.
    if (note.TimeToSend < engine::App::Get().clock.DeviceNow()) Report("notification_sent", note, permission);
  }
}

engine::Task<> ReportClicked(int id, std::vector<NotificationToSend> planned) {
  kit::Notifications& phone = kit::Kit::Get().notifications;
  phone.Dismiss(id);
  const kit::NotificationPermission permission = co_await phone.Permission();
  // An id that isn't in this plan gives no report, though the notification was dismissed above.
  const auto* note = FindRow<&NotificationToSend::UniqueID>(planned, id);
  if (note) Report("notification_start", *note, permission);
}

}  // namespace game::notifications
