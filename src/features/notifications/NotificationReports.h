#pragma once

#include <vector>

#include "engine/task/Task.h"
#include "features/notifications/NotificationSchedule.h"

namespace game::notifications {

/// Tell the publisher which notes came while the player was away, and which one has brought him back.
engine::Task<> ReportDelivered(std::vector<NotificationToSend> planned);
engine::Task<> ReportClicked(int id, std::vector<NotificationToSend> planned);

}  // namespace game::notifications
