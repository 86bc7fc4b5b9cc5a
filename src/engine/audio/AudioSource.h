#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/SoundClip.h"
#include "engine/scene/Component.h"
#include "engine/tween/Ease.h"

namespace engine {

/// Plays a clip at its node. The engine's time says how long that takes, not the sound card: a silent run goes the
/// same.
class AudioSource : public Component {
 public:
  std::shared_ptr<const SoundClip> clip;
  float volume = 1;
  float pitch = 1;  // 2 is an octave up, in half the time
  bool isLooping = false;
  bool isPositional = false;  // louder near the middle of the picture, and from its side
  float maxDistance = 30;     // metres; silent beyond
  Curve rollOff;              // volume by the share of that distance; straight down without keys
  float spread = 0;           // degrees; 360 sounds from all sides

  static void Describe(Fields<AudioSource>& fields);
  void OnDisabled() override { Stop(); }

  /// From the beginning. Nothing happens without a clip or on an inactive node.
  void Play();
  void Stop();
  /// True from the call of Play to the end of the clip, whether it can be heard or not.
  bool IsPlaying() const { return _isPlaying; }
  /// Another number for each Play.
  std::uint64_t PlayNumber() const { return _playNumber; }

 private:
  friend class AudioDevice;
  bool _isPlaying = false;
  std::uint64_t _playNumber = 0;
  float _played = 0;  // seconds of the clip
};

void RegisterAudioTypes();

}  // namespace engine
