#include "ui/Feedback.h"

#include "core/ServiceLocator.h"
#include "ui/SoundService.h"

namespace game {

void PlaySound(SoundType type) {
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->Play(type);
}

void Vibrate(HapticType type) {
  if (auto* vibration = ServiceLocator<VibrationService>::Get()) vibration->PlayVibration(type);
}

}  // namespace game
