#pragma once

#include "ui/SoundType.h"
#include "ui/VibrationService.h"

namespace game {

/// Once, also when it is a loop: who wants that keeps what `SoundService::Play` gives him, and stops it. Silent as long
/// as there is no service for it.
void PlaySound(SoundType type);
/// Whether it was felt.
bool Vibrate(HapticType type);

}  // namespace game
