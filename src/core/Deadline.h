#pragma once

#include "engine/base/Date.h"

namespace game {

/// Whether a pause or an offer that lasts at most so long is over. It is, too, when its end lies further ahead: then
/// the device's date was set back since it began, and nobody shall wait for a year. Small corrections of the clock
/// change nothing.
inline bool IsOver(engine::Date end, engine::Date now, engine::TimeSpan longest) {
  constexpr auto kCorrection = engine::TimeSpan::FromMinutes(2);
  return end <= now || end - now > longest + kCorrection;
}

}  // namespace game
