#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The reception's desks, each with a concierge to hire, and the cleaners. Saves hold these numbers.
// clang-format off
#define STAFF_CONCIERGES(X) X(None, 0) X(Reception_1, 1) X(Reception_2, 2) X(Reception_3, 3)
#define STAFF_CLEANERS(X) X(None, 0) X(Cleaner_1, 1) X(Cleaner_2, 2) X(Cleaner_3, 3)
// clang-format on
ENGINE_ENUM(ConciergeId, STAFF_CONCIERGES)
ENGINE_ENUM(CleanerId, STAFF_CLEANERS)

}  // namespace game
