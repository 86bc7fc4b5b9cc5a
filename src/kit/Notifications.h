#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {

struct Notification {
  int id = 0;
  std::string title;
  std::string body;
  std::string icon;
  engine::Date time;  // in the device's local time
  bool isAutoCancelled = true;
};

/// The heading under which the phone's settings list the game's notifications.
struct NotificationChannel {
  std::string id, name, description;
};

enum class NotificationPermission { Unknown, Allowed, Denied };

/// The phone's local notifications. A desktop shows them while the game runs, and forgets the others.
class Notifications : public engine::Mortal {
 public:
  void Initialise(NotificationChannel channel) { _channel = std::move(channel); }
  bool IsInitialised() const { return _channel.has_value(); }

  /// Shows a notification that is due; without it, notifications are only logged.
  std::function<void(const Notification&)> presenter;

  void Schedule(Notification notification);
  const std::vector<Notification>& Scheduled() const { return _scheduled; }
  void CancelAll() { _scheduled.clear(); }

  /// The notifications whose time has come, oldest first, until they are dismissed.
  std::vector<Notification> Delivered() const;
  void Dismiss(int id);
  /// Raised with the id of a notification when the player clicks it to come back to the game.
  engine::Event<int> OnClicked;

  engine::Task<NotificationPermission> RequestPermission();
  /// The player's last answer, perhaps from an earlier run.
  engine::Task<NotificationPermission> Permission();
  /// What `RequestPermission` returns on a desktop, where nobody is asked.
  NotificationPermission answer = NotificationPermission::Allowed;

 private:
  engine::Task<> Show(Notification notification);

  std::optional<NotificationChannel> _channel;
  std::vector<Notification> _scheduled;
};

}  // namespace kit
