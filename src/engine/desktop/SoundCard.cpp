#include "engine/desktop/SoundCard.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <chrono>

#include "engine/App.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/desktop/MusicStream.h"

namespace engine {

namespace {

/// Sound files and volumes leave headroom for many sounds at once, so all are amplified; the mixer soft-clips what gets
/// too loud.
constexpr float kMaster = 2.1f;

void FillFrom(void* mixer, Uint8* bytes, int count) {
  auto* frames = reinterpret_cast<Mixer::Frame*>(bytes);
  static_cast<Mixer*>(mixer)->Fill({frames, static_cast<std::size_t>(count) / sizeof(Mixer::Frame)});
}

std::shared_ptr<const Mixer::Samples> Decode(std::shared_ptr<const SoundClip> clip) {
  SDL_RWops* file = SDL_RWFromConstMem(clip->file.data(), static_cast<int>(clip->file.size()));
  Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 1);  // also reads Ogg, and converts to what the card was opened with
  if (!chunk) {
    LogWarning("A sound can't be decoded: {}", Mix_GetError());
    return std::make_shared<Mixer::Samples>();
  }
  const auto* frames = reinterpret_cast<const Mixer::Frame*>(chunk->abuf);
  auto samples = std::make_shared<Mixer::Samples>(frames, frames + chunk->alen / sizeof(Mixer::Frame));
  Mix_FreeChunk(chunk);
  return samples;
}

/// The libraries set up decoders and converters at their first use, without a lock: done here, before other threads
/// decode.
void Preload() {
  Mix_Init(MIX_INIT_OGG);
  SDL_FreeAudioStream(SDL_NewAudioStream(AUDIO_S16SYS, 1, 22050, AUDIO_S16SYS, 2, Mixer::kFramesPerSecond));
}

}  // namespace

SoundCard::SoundCard() {
  constexpr int kStereo = 2, kBufferFrames = 1024;
  _isOpen = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
            Mix_OpenAudioDevice(Mixer::kFramesPerSecond, AUDIO_S16SYS, kStereo, kBufferFrames, nullptr, 0) == 0;
  if (_isOpen) {
    Preload();
    Mix_HookMusic(FillFrom, &_mixer);
  } else {
    LogWarning("No sound: {}", SDL_GetError());
  }
}

SoundCard::~SoundCard() {
  _decoded.clear();  // waits for running decoders
  if (!_isOpen) return;
  Mix_HookMusic(nullptr, nullptr);  // otherwise the next device would call this mixer, which is gone
  Mix_CloseAudio();
}

void SoundCard::SetPaused(bool isPaused) { _mixer.SetPaused(isPaused); }

void SoundCard::Step(float delta) {
  AudioDevice::Step(delta);
  if (!_isOpen) return;
  std::vector<std::uint64_t> numbers;
  for (const AudioSource* source : Playing()) {
    numbers.push_back(source->PlayNumber());
    const auto stream = StreamOf(*source);
    const Samples samples = stream ? nullptr : Decoded(source->clip);
    if (!stream && (!samples || samples->empty())) continue;
    const auto [left, right] = LoudnessOf(*source);
    _mixer.Play(
        {source->PlayNumber(), samples, left * kMaster, right * kMaster, source->pitch, source->isLooping, stream});
  }
  _mixer.KeepOnly(numbers);
  std::erase_if(_streams, [&](const auto& each) { return std::ranges::find(numbers, each.first) == numbers.end(); });
  std::erase_if(_decoded, [](const auto& entry) { return entry.first.expired(); });
}

std::shared_ptr<Mixer::Stream> SoundCard::StreamOf(const AudioSource& source) {
  constexpr float kLong = 10;  // seconds; decoded, that is 2 MB
  if (source.clip->seconds < kLong) return nullptr;
  const auto [entry, isNew] = _streams.try_emplace(source.PlayNumber());
  if (isNew) {
    try {
      entry->second = std::make_shared<MusicStream>(source.clip, source.isLooping);
    } catch (const std::exception&) {  // not Ogg Vorbis, so it can't be streamed: `Decoded` reads it as a whole
    }
  }
  return entry->second;
}

SoundCard::Samples SoundCard::Decoded(const std::shared_ptr<const SoundClip>& clip) {
  auto& samples = _decoded[clip];
  if (!samples.valid()) samples = std::async(std::launch::async, Decode, clip).share();
  if (!App::Get().clock.IsRealTime()) samples.wait();
  return samples.wait_for(std::chrono::seconds(0)) == std::future_status::ready ? samples.get() : nullptr;
}

}  // namespace engine
