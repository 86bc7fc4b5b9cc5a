#pragma once

#include "hotel/staff/Worker.h"

namespace game {

/// Base of everybody who is hired to clean.
class CleaningWorker : public Worker {
 public:
  /// Spots per second.
  float CleaningSpeed() const { return _cleaningSpeed; }
  void SetCleaningSpeed(float speed) { _cleaningSpeed = speed; }
  void SetCleaning(bool isCleaning);

 private:
  float _cleaningSpeed = 1;
};

}  // namespace game
