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
  engine::Date time;  // as the device shows it
  bool isAutoCancelled = true;
};

/// How the phone shows the notifications of a game.
struct NotificationChannel {
  std::string id, name, description;
};

enum class NotificationPermission { Unknown, Allowed, Denied };

/// The phone's local notifications. A desktop shows them while the game runs, and forgets the others.
class Notifications : public engine::Mortal {
 public:
  void Initialise(NotificationChannel channel) { _channel = std::move(channel); }
  bool IsInitialised() const { return _channel.has_value(); }

  /// How one is shown when its time has come; without it only the log has it.
  std::function<void(const Notification&)> presenter;

  void Schedule(Notification notification);
  const std::vector<Notification>& Scheduled() const { return _scheduled; }
  void CancelAll() { _scheduled.clear(); }

  /// Those whose time has come, oldest first, until they are dismissed.
  std::vector<Notification> Delivered() const;
  void Dismiss(int id);
  /// The player comes back by this one.
  engine::Event<int> OnClicked;

  engine::Task<NotificationPermission> RequestPermission();
  /// As he answered last, also before this start.
  engine::Task<NotificationPermission> Permission();
  /// What the player answers on this desktop.
  NotificationPermission answer = NotificationPermission::Allowed;

 private:
  engine::Task<> Show(Notification notification);

  std::optional<NotificationChannel> _channel;
  std::vector<Notification> _scheduled;
};

}  // namespace kit
