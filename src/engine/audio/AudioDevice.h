#pragma once

namespace engine {

/// Plays sounds. This one is silent: the headless device.
class AudioDevice {
 public:
  virtual ~AudioDevice() = default;
  virtual void Step(float) {}
};

}  // namespace engine
