/*
 * Starts and stops a source by entering it in the App's audio device, which then counts its time.
 */
#include "engine/audio/AudioSource.h"

#include "engine/App.h"
#include "engine/audio/AudioDevice.h"

namespace engine {

void AudioSource::Describe(Fields<AudioSource>& fields) {
  fields.Add<&AudioSource::volume>("volume").Add<&AudioSource::pitch>("pitch");
  fields.Add<&AudioSource::isLooping>("isLooping").Add<&AudioSource::isPositional>("isPositional");
  fields.Add<&AudioSource::maxDistance>("maxDistance").Add<&AudioSource::rollOff>("rollOff");
  fields.Add<&AudioSource::spread>("spread");
}

void AudioSource::Play() {
  // Keeps the source from being in the device's list twice.
  Stop();
  if (!clip || !IsActive()) return;
  static std::uint64_t lastNumber = 0;
  // Counted across all sources, from 1; 0 means not yet played.
  _playNumber = ++lastNumber;
  _played = 0;
  _isPlaying = true;
  App::Get().audio.Add(*this);
}

void AudioSource::Stop() {
  // Does nothing if the clip has already ended.
  if (std::exchange(_isPlaying, false)) App::Get().audio.Remove(*this);
}

void RegisterAudioTypes() { RegisterComponent<AudioSource>("AudioSource"); }

}  // namespace engine
