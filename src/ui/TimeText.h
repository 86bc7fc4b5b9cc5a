#pragma once

#include <string>

#include "engine/base/Date.h"

namespace game {

/// How any stretch of time is shown: "12:40", "4h 10min", "2d 4h". Nothing is left below 0.
std::string ToTimeText(engine::TimeSpan time);

}  // namespace game
