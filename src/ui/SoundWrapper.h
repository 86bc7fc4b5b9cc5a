#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "ui/SoundData.h"

namespace game {

/// One playing sound. It is equally loud everywhere until `PlaceAt` gives it a position.
class SoundWrapper : public engine::Component {
 public:
  void OnCreated() override { _source = GetNode().Need<engine::AudioSource>(); }
  /// Takes all settings from the catalogue, and begins to play as soon as the clip is loaded.
  void Play(const SoundInfo& info);
  /// From then on, a 3D sound is louder the nearer its position is to the middle of the screen.
  void PlaceAt(engine::vec3 position);
  /// Lets a loop end after the current round.
  void EndWithClip() { _source->isLooping = false; }

  SoundType Type() const { return _type; }
  SoundCategory Category() const { return _category; }
  float Volume() const { return _source->volume; }
  float InitialVolume() const { return _initialVolume; }
  bool IsPlaying() const { return _clip.Status() == engine::LoadState::Loading || _source->IsPlaying(); }

  /// At once, or over 0.3 s.
  void SetVolume(float value, bool immediately);

 private:
  engine::Ref<engine::AudioSource> _source;
  SoundType _type = SoundType::None;
  SoundCategory _category = SoundCategory::None;
  float _initialVolume = 1;
  bool _hasPlace = false;
  engine::AssetHandle<engine::SoundClip> _clip;
  engine::Tween _fade;
};

}  // namespace game
