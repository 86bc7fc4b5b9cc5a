#pragma once

#include "ui/SoundType.h"
#include "ui/VibrationService.h"

namespace game {

/// Plays a sound once, even one that is a loop; to loop it, use `SoundService::Play` and stop what that returns. Silent
/// while there is no SoundService.
void PlaySound(SoundType type);
/// Whether the vibration was played.
bool Vibrate(HapticType type);

}  // namespace game
