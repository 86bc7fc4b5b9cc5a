#pragma once

#include "engine/base/Mortal.h"

namespace game {
class SoundWrapper;

/// Time that is nearly up ticks aloud. Where several run out at once one of them is heard, until the last has ended.
class Ticking {
 public:
  ~Ticking() { Set(false); }

  /// In each frame: when the one that was heard has ended, another takes over.
  void Set(bool isOn);
  bool IsOn() const { return _isOn; }

 private:
  engine::Ref<SoundWrapper> _sound;
  bool _isOn = false;
};

}  // namespace game
