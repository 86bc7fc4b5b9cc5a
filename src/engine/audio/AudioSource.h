#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/SoundClip.h"
#include "engine/scene/Component.h"
#include "engine/tween/Ease.h"

namespace engine {

/// Plays a clip at its node. The engine's clock decides how long that takes, not the sound card, so that a silent run
/// is the same.
class AudioSource : public Component {
 public:
  std::shared_ptr<const SoundClip> clip;
  float volume = 1;
  float pitch = 1;  // 2 is an octave up, in half the time
  bool isLooping = false;
  bool isPositional = false;  // louder near the middle of the view, and panned to its side
  float maxDistance = 30;     // metres; silent beyond
  Curve rollOff;              // volume at each share of `maxDistance`; without keys it falls evenly
  float spread = 0;           // degrees; the wider, the less panning, and none at 360

  static void Describe(Fields<AudioSource>& fields);
  void OnDisabled() override { Stop(); }

  /// Plays from the beginning. Nothing happens without a clip or on an inactive node.
  void Play();
  void Stop();
  /// True from the call of Play to the end of the clip, whether it can be heard or not.
  bool IsPlaying() const { return _isPlaying; }
  /// A new number for each `Play`.
  std::uint64_t PlayNumber() const { return _playNumber; }

 private:
  friend class AudioDevice;
  bool _isPlaying = false;
  std::uint64_t _playNumber = 0;
  float _played = 0;  // seconds of the clip
};

void RegisterAudioTypes();

}  // namespace engine
