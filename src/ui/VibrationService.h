#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Mortal.h"
#include "engine/base/OrderedMap.h"

namespace game {

// clang-format off
#define UI_HAPTICS(X) \
  X(None, 0) X(Selection, 1) X(Success, 2) X(Warning, 3) X(Failure, 4) \
  X(LightImpact, 5) X(MediumImpact, 6) X(HeavyImpact, 7)
ENGINE_ENUM(HapticType, UI_HAPTICS)
// clang-format on

/// Vibrates the device. A desktop can't, but the pauses between vibrations apply there too, as other code relies on
/// them.
class VibrationService : public engine::Mortal {
 public:
  static constexpr double DelayBetweenVibrations = 0.07;

  bool IsVibrationEnabled() const;
  void UpdateVibrationState(bool isEnabled);

  /// Whether it was played. `useDelay`: seconds that must have passed since the last vibration of this type.
  bool PlayVibration(HapticType type, double useDelay = 0);
  bool CanUseVibration(HapticType type, double useDelay = 0) const;

 private:
  engine::OrderedMap<HapticType, double> _timeTapticsUsed;
  double _lastVibrationTime = -1;
};

}  // namespace game
