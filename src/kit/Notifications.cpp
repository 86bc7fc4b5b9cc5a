/*
 * Keeps notifications in a list sorted by time and starts a detached task for each, which waits
 * for the device's clock. The list alone connects the two: a task finds its notification there by
 * id, so removing the entry cancels it. A notification that was shown stays in the list and counts
 * as delivered.
 */
#include "kit/Notifications.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"

namespace kit {

namespace {

constexpr const char* kPermissionKey = "KitNotifications";

}  // namespace

void Notifications::Schedule(Notification notification) {
  // Equal times keep the order in which they were scheduled: with 10, 20 and 20 in the list,
  // another 20 goes to the end.
  const auto later = std::ranges::upper_bound(_scheduled, notification.time, {}, &Notification::time);
  _scheduled.insert(later, notification);
  Show(std::move(notification)).Detach();
}

engine::Task<> Notifications::Show(Notification notification) {
  const auto isScheduled = [this, id = notification.id] {
    return std::ranges::find(_scheduled, id, &Notification::id) != _scheduled.end();
  };
  co_await engine::Until([isScheduled, time = notification.time] {
    return !isScheduled() || engine::App::Get().clock.DeviceNow() >= time;
  });
  if (!isScheduled()) co_return;  // cancelled meanwhile
  engine::LogInfo("Note to the player: {}: {}", notification.title, notification.body);
  if (presenter) presenter(notification);
}

std::vector<Notification> Notifications::Delivered() const {
  const engine::Date now = engine::App::Get().clock.DeviceNow();
  return {_scheduled.begin(), std::ranges::upper_bound(_scheduled, now, {}, &Notification::time)};
}

// Before its time has come, this cancels the notification, because Show no longer finds the id.
void Notifications::Dismiss(int id) {
  std::erase_if(_scheduled, [id](const Notification& notification) { return notification.id == id; });
}

engine::Task<NotificationPermission> Notifications::RequestPermission() {
  co_await engine::NextUpdate{};
  engine::App::Get().preferences.SetInt(kPermissionKey, static_cast<int>(answer));
  co_return answer;
}

engine::Task<NotificationPermission> Notifications::Permission() {
  co_return static_cast<NotificationPermission>(engine::App::Get().preferences.GetInt(kPermissionKey));
}

}  // namespace kit
