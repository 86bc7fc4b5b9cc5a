/*
 * Shortcuts to the sound and vibration services that do nothing when the service isn't there, so
 * callers needn't check for it.
 */
#include "ui/Feedback.h"

#include "core/ServiceLocator.h"
#include "ui/SoundService.h"

namespace game {

void PlaySound(SoundType type) {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (SoundWrapper* sound = sounds ? sounds->Play(type) : nullptr) sound->EndWithClip();
}

bool Vibrate(HapticType type) {
  auto* vibration = ServiceLocator<VibrationService>::Get();
  return vibration && vibration->PlayVibration(type);
}

}  // namespace game
