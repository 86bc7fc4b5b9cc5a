#pragma once

#include "engine/prefs/Preferences.h"

namespace game {

/// The next start finds these preferences in place of all others. Whatever this run still does is kept nowhere. False,
/// and nothing changed, when the disk refuses.
bool LeaveForNextStart(engine::Preferences::ValueMap values);

}  // namespace game
