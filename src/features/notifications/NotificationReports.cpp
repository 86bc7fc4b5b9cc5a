#include "features/notifications/NotificationReports.h"

#include "core/Collections.h"
#include "engine/App.h"
#include "engine/data/Records.h"
#include "kit/Kit.h"

namespace game::notifications {

namespace {

struct AnaliticJson {
  std::string icon_id, title_id, description_id;
  int slot_number = 0;
  std::string sent_time;
  int allow_notifications = 0;
  static void Describe(engine::Fields<AnaliticJson>& fields) {
    using T = AnaliticJson;
    fields.Add<&T::icon_id>("icon_id").Add<&T::title_id>("title_id").Add<&T::description_id>("description_id");
    fields.Add<&T::slot_number>("slot_number").Add<&T::sent_time>("sent_time");
    fields.Add<&T::allow_notifications>("allow_notifications");
  }
};

/// "3" of "notification_title_daily_3".
std::string VariantOf(const std::string& key) { return key.substr(key.rfind('_') + 1); }

void Report(const char* event, const NotificationToSend& note, kit::NotificationPermission permission) {
  const AnaliticJson json{note.ImageID,        VariantOf(note.TitleText), VariantOf(note.BodyText),
                          note.SlotNumber + 1, note.TimeToSend.ToText(),  static_cast<int>(permission)};
  kit::Kit::Get().publisher.TrackTagged(event, note.Notification.ID, {0, 0}, {engine::ToJson(json)});
}

}  // namespace

engine::Task<> ReportDelivered(std::vector<NotificationToSend> planned) {
  kit::Notifications& phone = kit::Kit::Get().notifications;
  const kit::NotificationPermission permission = co_await phone.Permission();
  if (phone.opener) {
    const int id = phone.opener->id;
    phone.Dismiss(id);
    if (const auto* note = FindRow<&NotificationToSend::UniqueID>(planned, id))
      Report("notification_start", *note, permission);
  }
  for (const NotificationToSend& note : planned) {
    if (note.TimeToSend < engine::App::Get().clock.DeviceNow()) Report("notification_sent", note, permission);
  }
}

}  // namespace game::notifications
