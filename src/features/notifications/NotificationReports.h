#pragma once

#include <vector>

#include "engine/task/Task.h"
#include "features/notifications/NotificationSchedule.h"

namespace game::notifications {

/// Tells the publisher, at the start, which note has brought the player back, and which ones came while he was away.
engine::Task<> ReportDelivered(std::vector<NotificationToSend> planned);

}  // namespace game::notifications
