#pragma once

#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "features/notifications/NotificationSchedule.h"

namespace game::notifications {

/// Schedules the phone's notifications each time the player leaves the game, and cancels them when he returns.
class NotificationsManager : public engine::Component {
 public:
  void OnCreated() override;
  void OnPaused(bool isPaused) override;

  void CreateNotificationShedule() const;

 private:
  engine::Task<> Initialize();
};

}  // namespace game::notifications
