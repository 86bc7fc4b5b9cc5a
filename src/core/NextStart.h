#pragma once

#include "engine/prefs/Preferences.h"

namespace game {

/// Replaces all preferences from the next start on; nothing that this run still writes is kept. False, with nothing
/// changed, when the disk can't be written.
bool LeaveForNextStart(engine::Preferences::ValueMap values);

}  // namespace game
