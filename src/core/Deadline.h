#pragma once

#include "engine/App.h"

namespace game {

/// The game's own local time, in which most end dates are stored.
inline engine::Date Now() { return engine::App::Get().clock.LocalNow(); }

/// Whether something that lasts at most `longest` is over: a pause, an offer, a build, an event. Use it for whatever
/// has an end date. It also counts as over when its end is more than a day further off than `longest` allows: then it
/// began while the device had a wrong date, and nobody should have to wait a year for it. Smaller clock corrections
/// don't matter.
inline bool IsOver(engine::Date end, engine::Date now, engine::TimeSpan longest) {
  constexpr auto kGrace = engine::TimeSpan::FromDays(1);
  return end <= now || end - now > longest + kGrace;
}

}  // namespace game
