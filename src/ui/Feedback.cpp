#include "ui/Feedback.h"

#include "core/ServiceLocator.h"
#include "ui/SoundService.h"

namespace ui {

void PlaySound(SoundType type) {
  if (auto* sounds = core::ServiceLocator<SoundService>::Get()) sounds->Play(type);
}

void Vibrate(HapticType type) {
  if (auto* vibration = core::ServiceLocator<VibrationService>::Get()) vibration->PlayVibration(type);
}

}  // namespace ui
