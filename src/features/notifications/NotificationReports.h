#pragma once

#include <vector>

#include "engine/task/Task.h"
#include "features/notifications/NotificationSchedule.h"

namespace game::notifications {

/// Report to the publisher which notifications came while the player was away, and which of them has brought him back.
engine::Task<> ReportDelivered(std::vector<NotificationToSend> planned);
engine::Task<> ReportClicked(int id, std::vector<NotificationToSend> planned);

}  // namespace game::notifications
