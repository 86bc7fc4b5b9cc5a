#pragma once

#include "engine/base/Mortal.h"

namespace game {
class SoundWrapper;

/// The ticking of a timer that is nearly up. When several run out at once, only one of them is heard, until the last
/// has ended.
class Ticking {
 public:
  ~Ticking() { Set(false); }

  /// Call it in each frame: when the timer that is heard has ended, another takes over.
  void Set(bool isOn);
  bool IsOn() const { return _isOn; }

 private:
  engine::Ref<SoundWrapper> _sound;
  bool _isOn = false;
};

}  // namespace game
