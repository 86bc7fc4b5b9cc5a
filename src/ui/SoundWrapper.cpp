/*
 * Copies a catalogue entry's settings to the audio source beside it, starts the clip once it is
 * loaded, and later changes position and volume. SoundService creates the wrapper and calls Play
 * before the other methods.
 */
#include "ui/SoundWrapper.h"

#include "engine/App.h"

namespace game {

void SoundWrapper::Play(const SoundInfo& info) {
  _type = info.key;
  _category = info.category;
  _initialVolume = info.volume;
  _hasPlace = info.is3DSound;
  _source->volume = info.volume;
  _source->isLooping = info.isLoop;
  _source->rollOff = info.soundCurve;
  _source->maxDistance = static_cast<float>(info.soundMaxDistance);
  _source->spread = static_cast<float>(info.spread);
  // Varies the pitch a little, so that a frequent sound isn't always the same.
  if (_category == SoundCategory::Sound) _source->pitch = engine::App::Get().effectsRandom.Range(0.98f, 1.02f);
  // Kept as a member because IsPlaying reads its loading state.
  _clip = info.clip.Handle();
  _clip.OnDone({*this, [this] {
                  _source->clip = _clip.Get();
                  _source->Play();
                }});
}

void SoundWrapper::PlaceAt(engine::vec3 position) {
  GetNode().SetPosition(position);
  // A sound not marked as 3D stays equally loud everywhere, even when placed.
  _source->isPositional = _hasPlace;
}

void SoundWrapper::SetVolume(float value, bool immediately) {
  constexpr float kFadeDuration = 0.3f;
  // Otherwise a fade still running would overwrite the new volume.
  _fade.Kill();
  if (immediately) {
    _source->volume = value;
    return;
  }
  const auto source = _source;
  _fade = engine::TweenFloat([=] { return source->volume; }, [=](float volume) { source->volume = volume; }, value,
                             kFadeDuration)
              .Link(*this);
}

}  // namespace game
