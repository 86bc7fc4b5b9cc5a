#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <vector>

namespace engine {

/// A sound file (WAV or Ogg Vorbis) in memory, not yet decoded: a silent run only needs to know how long it is.
struct SoundClip {
  std::vector<std::byte> file;
  float seconds = 0;
};

/// Throws when the file is missing or of another kind.
std::shared_ptr<SoundClip> ReadSoundClip(const std::filesystem::path& file);

}  // namespace engine
