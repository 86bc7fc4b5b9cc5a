#pragma once

#include "engine/App.h"

namespace game {

/// The game's own time of day, in which ends are kept.
inline engine::Date Now() { return engine::App::Get().clock.LocalNow(); }

/// Whether something that lasts at most so long is over: a pause, an offer, a build, an event. All that ends asks here.
/// It is over, too, when its end lies more than a day too far ahead: then it began while the device had a wrong date,
/// and nobody shall wait for a year. Smaller corrections of the clock change nothing.
inline bool IsOver(engine::Date end, engine::Date now, engine::TimeSpan longest) {
  constexpr auto kGrace = engine::TimeSpan::FromDays(1);
  return end <= now || end - now > longest + kGrace;
}

}  // namespace game
