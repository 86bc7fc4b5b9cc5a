#pragma once

#include <string>

#include "engine/base/Date.h"

namespace game {

/// How timers show the time that is left: "12:40", "4h 10min", "2d 4h". Negative times are shown as 0.
std::string ToTimeText(engine::TimeSpan time);

}  // namespace game
