/*
 * Loads a sound file whole and works out its playing time from a few header fields, without
 * decoding any audio. Files that start with RIFF go through the chunk walk, all others through the
 * Ogg search. Both give 0 when they find no usable length, and the loader turns that into an
 * exception.
 */
#include "engine/audio/SoundClip.h"

#include <fmt/core.h>

#include <cstring>
#include <fstream>
#include <string_view>

namespace engine {

namespace {

using Bytes = std::string_view;

// Copied bytewise, as the place may be unaligned. A number that would reach past the end reads as
// 0.
template <class T>
T NumberAt(Bytes file, std::size_t place) {  // both kinds of file are little-endian, as is every machine we run on
  T value{};
  if (place + sizeof(T) <= file.size()) std::memcpy(&value, file.data() + place, sizeof(T));
  return value;
}

double WaveSeconds(Bytes file) {
  double bytesPerSecond = 0;
  for (std::size_t chunk = 12; chunk + 8 <= file.size();) {
    const auto size = NumberAt<std::uint32_t>(file, chunk + 4);
    // The byte rate lies 8 bytes into the content, behind the 8 bytes of name and size.
    if (file.substr(chunk, 4) == "fmt ") bytesPerSecond = NumberAt<std::uint32_t>(file, chunk + 16);
    if (file.substr(chunk, 4) == "data") return bytesPerSecond > 0 ? size / bytesPerSecond : 0;
    // Chunks are padded to even length: one of size 5 takes 8 + 5 + 1 = 14 bytes.
    chunk += 8 + static_cast<std::size_t>(size) + size % 2;
  }
  return 0;
}

double VorbisSeconds(Bytes file) {
  const auto header = file.find("\x01vorbis");
  // The last page carries the running sample count, which is the length of the whole sound.
  const auto lastPage = file.rfind("OggS");
  if (header == file.npos || lastPage == file.npos) return 0;
  const auto samplesPerSecond = NumberAt<std::uint32_t>(file, header + 12);
  const auto samples = NumberAt<std::int64_t>(file, lastPage + 6);
  return samplesPerSecond > 0 ? static_cast<double>(samples) / samplesPerSecond : 0;
}

}  // namespace

std::shared_ptr<SoundClip> ReadSoundClip(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary | std::ios::ate);
  if (!stream) throw std::runtime_error(fmt::format("the sound '{}' can't be read", file.string()));
  auto clip = std::make_shared<SoundClip>();
  clip->file.resize(static_cast<std::size_t>(stream.tellg()));
  stream.seekg(0);
  stream.read(reinterpret_cast<char*>(clip->file.data()), static_cast<std::streamsize>(clip->file.size()));
  const Bytes bytes(reinterpret_cast<const char*>(clip->file.data()), clip->file.size());
  clip->seconds = static_cast<float>(bytes.starts_with("RIFF") ? WaveSeconds(bytes) : VorbisSeconds(bytes));
  // A negative sample count ends here too.
  if (!(clip->seconds > 0)) throw std::runtime_error(fmt::format("'{}' is neither WAV nor Ogg Vorbis", file.string()));
  return clip;
}

}  // namespace engine
