#pragma once

#include <memory>

#include "engine/audio/Mixer.h"
#include "engine/audio/SoundClip.h"

namespace engine {

/// An Ogg Vorbis file that is decoded piece by piece, as it is heard.
class MusicStream : public Mixer::Stream {
 public:
  /// Throws when the file can't be decoded.
  MusicStream(std::shared_ptr<const SoundClip> clip, bool isLooping);
  ~MusicStream() override;

  std::size_t Length() const override;
  void Read(Mixer::Samples& samples, std::size_t count) override;

 private:
  struct Decoder;
  std::unique_ptr<Decoder> _decoder;
  bool _isLooping;
};

}  // namespace engine
