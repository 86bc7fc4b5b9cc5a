#include "ui/SoundWrapper.h"

#include "engine/App.h"

namespace game {

void SoundWrapper::Play(const SoundInfo& info) {
  _type = info.key;
  _category = info.category;
  _initialVolume = info.volume;
  _source->clip = info.clip.Handle().Get();
  _source->volume = info.volume;
  _source->isLooping = info.isLoop;
  _source->isPositional = info.is3DSound;
  _source->rollOff = info.soundCurve;
  _source->maxDistance = static_cast<float>(info.soundMaxDistance);
  _source->spread = static_cast<float>(info.spread);
  // What is heard a hundred times an hour is never quite the same.
  if (_category == SoundCategory::Sound) _source->pitch = engine::App::Get().effectsRandom.Range(0.98f, 1.02f);
  _source->Play();
}

void SoundWrapper::SetVolume(float value, bool immediately) {
  constexpr float kFadeDuration = 0.3f;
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
