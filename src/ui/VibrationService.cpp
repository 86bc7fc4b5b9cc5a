/*
 * Decides whether a vibration may play, by the player's setting and by two pauses, and records the
 * time of each accepted one. PlayVibration asks CanUseVibration first, so a refused request
 * doesn't prolong the pauses.
 */
#include "ui/VibrationService.h"

#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {
/// A setting of this device, which doesn't travel to the player's other ones.
constexpr const char* kKey = "IsVibrationEnabled";
}  // namespace

// Counts as enabled until the player has chosen, as the default is 1.
bool VibrationService::IsVibrationEnabled() const { return engine::App::Get().preferences.GetInt(kKey, 1) == 1; }

void VibrationService::UpdateVibrationState(bool isEnabled) { engine::App::Get().preferences.SetInt(kKey, isEnabled); }

bool VibrationService::PlayVibration(HapticType type, double useDelay) {
  if (!CanUseVibration(type, useDelay)) return false;
  _lastVibrationTime = _timeTapticsUsed[type] = engine::App::Get().time.realNow;
  return true;
}

bool VibrationService::CanUseVibration(HapticType type, double useDelay) const {
  const double now = engine::App::Get().time.realNow;
  if (!IsVibrationEnabled()) return false;
  // This pause spans all types; -1 means that nothing has played yet.
  if (_lastVibrationTime >= 0 && now - _lastVibrationTime < DelayBetweenVibrations) return false;
  const double* last = _timeTapticsUsed.Find(type);
  // With a `useDelay` of 0.5, a type used 0.3 s ago is refused, while one that was never used
  // passes.
  return !last || now - *last >= useDelay;
}

}  // namespace game
