#pragma once

#include "engine/scene/Component.h"

namespace staff {

/// Somebody hired who cleans, at an own pace.
class CleaningWorker : public engine::Component {
 public:
  /// How much of a spot in a second.
  virtual float CleaningSpeed() const = 0;
};

}  // namespace staff
