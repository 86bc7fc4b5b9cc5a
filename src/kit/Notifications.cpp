#include "kit/Notifications.h"

#include <algorithm>

#include "engine/App.h"

namespace kit {

void Notifications::Schedule(Notification notification) {
  const auto later = std::ranges::upper_bound(_scheduled, notification.time, {}, &Notification::time);
  _scheduled.insert(later, std::move(notification));
}

std::vector<Notification> Notifications::Delivered() const {
  const engine::Date now = engine::App::Get().clock.LocalNow();
  return {_scheduled.begin(), std::ranges::upper_bound(_scheduled, now, {}, &Notification::time)};
}

void Notifications::Dismiss(int id) {
  std::erase_if(_scheduled, [id](const Notification& notification) { return notification.id == id; });
}

engine::Task<NotificationPermission> Notifications::RequestPermission() {
  co_await engine::NextUpdate{};
  _permission = answer;
  co_return _permission;
}

engine::Task<NotificationPermission> Notifications::Permission() { co_return _permission; }

}  // namespace kit
