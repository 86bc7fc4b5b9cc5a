/*
 * Decodes a music file that lies in memory while it is being played. The Vorbis library fetches
 * the bytes through callbacks of `Decoder`, `DecodeMore` hands the samples to an SDL audio stream,
 * and that converts them to the rate and the two channels of the mixer. `Read` decodes just until
 * enough converted samples wait there, so little of the music is unpacked at a time.
 */
#include "engine/desktop/MusicStream.h"

#include <SDL.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <stdexcept>

namespace engine {

// Shares the clip, so that the bytes stay alive while the library reads them. The library keeps
// the address of this object for its callbacks, so it must not be copied or moved.
struct MusicStream::Decoder {
  std::shared_ptr<const SoundClip> clip;
  std::size_t place = 0;  // in the file
  OggVorbis_File file{};
  SDL_AudioStream* converter = nullptr;  // to the sample format of the mixer

  explicit Decoder(std::shared_ptr<const SoundClip> from) : clip(std::move(from)) {
    // The missing callback would close the file; the memory belongs to the clip, so there is
    // nothing to close.
    constexpr ov_callbacks kFromMemory{ReadFile, SeekFile, nullptr, TellFile};
    if (ov_open_callbacks(this, &file, nullptr, 0, kFromMemory) != 0) {
      throw std::runtime_error("the music is no Ogg Vorbis");
    }
    const vorbis_info& info = *ov_info(&file, -1);
    converter = SDL_NewAudioStream(AUDIO_S16SYS, static_cast<Uint8>(info.channels), static_cast<int>(info.rate),
                                   AUDIO_S16SYS, 2, Mixer::kFramesPerSecond);
  }
  ~Decoder() {
    // The converter is null when SDL couldn't create it and the constructor of `MusicStream`
    // throws; SDL ignores that.
    SDL_FreeAudioStream(converter);
    ov_clear(&file);
  }
  Decoder(const Decoder&) = delete;
  Decoder& operator=(const Decoder&) = delete;

  /// False at the end of the file, or at a damaged place.
  bool DecodeMore() {
    std::array<char, 8192> piece;
    constexpr int kLittleEndian = 0, kBytes = 2, kSigned = 1;
    // Returns the bytes it wrote, often fewer than asked for, 0 at the end and a negative number
    // for an error.
    const long size = ov_read(&file, piece.data(), piece.size(), kLittleEndian, kBytes, kSigned, nullptr);
    if (size > 0) SDL_AudioStreamPut(converter, piece.data(), static_cast<int>(size));
    return size > 0;
  }

 private:
  static std::size_t ReadFile(void* to, std::size_t size, std::size_t count, void* self) {
    auto& decoder = *static_cast<Decoder*>(self);
    const auto& bytes = decoder.clip->file;
    // Reads no further than the end of the file; there it returns 0, which the library takes for
    // the end.
    const std::size_t read = std::min(size * count, bytes.size() - decoder.place);
    std::memcpy(to, bytes.data() + decoder.place, read);
    decoder.place += read;
    // Counts whole items, as `fread` does.
    return read / size;
  }
  static int SeekFile(void* self, ogg_int64_t offset, int from) {
    auto& decoder = *static_cast<Decoder*>(self);
    const auto size = static_cast<ogg_int64_t>(decoder.clip->file.size());
    if (from == SEEK_CUR) offset += static_cast<ogg_int64_t>(decoder.place);
    if (from == SEEK_END) offset += size;
    // Keeps `place` between 0 and the size, else the subtraction in `ReadFile` would wrap around.
    if (offset < 0 || offset > size) return -1;
    decoder.place = static_cast<std::size_t>(offset);
    return 0;
  }
  static long TellFile(void* self) { return static_cast<long>(static_cast<Decoder*>(self)->place); }
};

MusicStream::MusicStream(std::shared_ptr<const SoundClip> clip, bool isLooping)
    : _decoder(std::make_unique<Decoder>(std::move(clip))), _isLooping(isLooping) {
  if (!_decoder->converter) throw std::runtime_error("the music can't be converted");
}
MusicStream::~MusicStream() = default;

std::size_t MusicStream::Length() const {
  return static_cast<std::size_t>(_decoder->clip->seconds * Mixer::kFramesPerSecond);
}

void MusicStream::Read(Mixer::Samples& samples, std::size_t count) {
  const int bytes = static_cast<int>(count * sizeof(Mixer::Frame));
  while (SDL_AudioStreamAvailable(_decoder->converter) < bytes) {
    if (_decoder->DecodeMore()) continue;
    // A loop goes on only when the start yields samples, else music without any would never leave
    // this loop. The converter isn't flushed, so the end runs into the start without a gap.
    if (_isLooping && ov_pcm_seek(&_decoder->file, 0) == 0 && _decoder->DecodeMore()) continue;
    // Makes the converter give out the samples that it holds back while it waits for more input.
    SDL_AudioStreamFlush(_decoder->converter);
    break;
  }
  const std::size_t before = samples.size();
  // Adds to what is already in `samples`: makes room for all frames, then cuts off what wasn't
  // filled. Fewer than `count` new frames mean that the music is over; an error of SDL, a negative
  // number, counts as none.
  samples.resize(before + count);
  const int read = SDL_AudioStreamGet(_decoder->converter, samples.data() + before, bytes);
  samples.resize(before + static_cast<std::size_t>(std::max(read, 0)) / sizeof(Mixer::Frame));
}

}  // namespace engine
