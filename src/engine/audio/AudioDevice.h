#pragma once

#include <vector>

namespace engine {

class AudioSource;

/// Knows which sources play, and ends each with its clip. This base class makes no sound; headless runs use it as it
/// is.
class AudioDevice {
 public:
  virtual ~AudioDevice() = default;
  virtual void Step(float delta);
  /// Silences everything while the program is in the background.
  virtual void SetPaused(bool) {}

 protected:
  struct Loudness {
    float left, right;
  };
  /// How loud a source is now for a listener on the ground in the middle of the camera's view.
  static Loudness LoudnessOf(const AudioSource& source);
  const std::vector<AudioSource*>& Playing() const { return _playing; }

 private:
  friend class AudioSource;
  void Add(AudioSource& source) { _playing.push_back(&source); }
  void Remove(AudioSource& source) { std::erase(_playing, &source); }

  std::vector<AudioSource*> _playing;
};

}  // namespace engine
