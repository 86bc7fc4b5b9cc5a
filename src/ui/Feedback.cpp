#include "ui/Feedback.h"

#include "core/ServiceLocator.h"
#include "ui/SoundService.h"

namespace game {

void PlaySound(SoundType type) {
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->Play(type);
}

bool Vibrate(HapticType type) {
  auto* vibration = ServiceLocator<VibrationService>::Get();
  return vibration && vibration->PlayVibration(type);
}

}  // namespace game
