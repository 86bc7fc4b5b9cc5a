#pragma once

#include <future>
#include <map>
#include <memory>
#include <vector>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/SoundClip.h"

namespace engine {

/// Plays the audio sources. Without a sound device the game goes on in silence.
class SoundCard : public AudioDevice {
 public:
  SoundCard();
  ~SoundCard() override;

  void Step(float delta) override;
  void SetPaused(bool isPaused) override;

 private:
  using Samples = std::shared_ptr<const Mixer::Samples>;

  /// The samples of a clip; none until they are decoded.
  Samples Decoded(const std::shared_ptr<const SoundClip>& clip);
  /// The stream that a source plays if its clip is long and can be streamed; none otherwise.
  std::shared_ptr<Mixer::Stream> StreamOf(const AudioSource& source);

  bool _isOpen = false;
  Mixer _mixer;
  std::map<std::weak_ptr<const SoundClip>, std::shared_future<Samples>, std::owner_less<>> _decoded;
  std::map<std::uint64_t, std::shared_ptr<Mixer::Stream>> _streams;  // by `PlayNumber`
};

}  // namespace engine
