/*
 * Starts and stops the timer sound; if Play returns null, _sound stays empty and the next
 * Set(true) tries again.
 */
#include "ui/Ticking.h"

#include "core/ServiceLocator.h"
#include "ui/SoundService.h"

namespace game {

void Ticking::Set(bool isOn) {
  _isOn = isOn;
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (!sounds || isOn == static_cast<bool>(_sound)) return;
  if (isOn) {
    _sound = sounds->Play(SoundType::timer);
  } else {
    sounds->Stop(std::exchange(_sound, nullptr).Get());
  }
}

}  // namespace game
