#pragma once

#include "engine/scene/Component.h"
#include "engine/task/Task.h"
#include "features/notifications/NotificationSchedule.h"

namespace game::notifications {

/// Plans what the phone tells a player who is away, each time he leaves, and takes it back when he returns.
class NotificationsManager : public engine::Component {
 public:
  void OnCreated() override;
  void OnPaused(bool isPaused) override;

  void CreateNotificationShedule() const;

 private:
  engine::Task<> Initialize();
};

}  // namespace game::notifications
