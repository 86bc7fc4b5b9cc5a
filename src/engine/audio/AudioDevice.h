#pragma once

#include <vector>

namespace engine {

class AudioSource;

/// Knows what plays, and for how long. This one is silent: the headless device.
class AudioDevice {
 public:
  virtual ~AudioDevice() = default;
  virtual void Step(float delta);
  /// While the program is in the background.
  virtual void SetPaused(bool) {}

 protected:
  struct Loudness {
    float left, right;
  };
  /// How loud a source is now, heard from the ground in the middle of the picture.
  static Loudness LoudnessOf(const AudioSource& source);
  const std::vector<AudioSource*>& Playing() const { return _playing; }

 private:
  friend class AudioSource;
  void Add(AudioSource& source) { _playing.push_back(&source); }
  void Remove(AudioSource& source) { std::erase(_playing, &source); }

  std::vector<AudioSource*> _playing;
};

}  // namespace engine
