#pragma once

#include "hotel/staff/Worker.h"

namespace game {

/// Somebody hired who cleans, at an own pace.
class CleaningWorker : public Worker {
 public:
  /// How much of a spot in a second.
  float CleaningSpeed() const { return _cleaningSpeed; }
  void SetCleaningSpeed(float speed) { _cleaningSpeed = speed; }
  void SetCleaning(bool isCleaning);

 private:
  float _cleaningSpeed = 1;
};

}  // namespace game
