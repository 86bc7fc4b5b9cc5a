#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "ui/SoundData.h"

namespace game {

/// One playing sound. It may be moved, and put below something that moves.
class SoundWrapper : public engine::Component {
 public:
  void OnCreated() override { _source = GetNode().Need<engine::AudioSource>(); }
  /// Takes everything from the catalogue and begins to play.
  void Play(const SoundInfo& info);

  SoundType Type() const { return _type; }
  SoundCategory Category() const { return _category; }
  float Volume() const { return _source->volume; }
  float InitialVolume() const { return _initialVolume; }
  bool IsPlaying() const { return _source->IsPlaying(); }

  /// At once, or over 0.3 s.
  void SetVolume(float value, bool immediately);
  void RestoreDefaultVolume(bool immediately) { SetVolume(_initialVolume, immediately); }

 private:
  engine::Ref<engine::AudioSource> _source;
  SoundType _type = SoundType::None;
  SoundCategory _category = SoundCategory::None;
  float _initialVolume = 1;
  engine::Tween _fade;
};

}  // namespace game
