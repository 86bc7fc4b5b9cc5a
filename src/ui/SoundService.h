#pragma once

#include <memory>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/camera/Camera.h"
#include "ui/SoundWrapper.h"

namespace game {
class TimeService;

/// Plays every sound and all music, by type.
class SoundService : public engine::Mortal {
 public:
  SoundService(TimeService& time, std::shared_ptr<const SoundData> data);

  /// The camera of the open hotel; without it, `PlayAtPosition` plays nothing.
  engine::Ref<engine::Camera> HotelCamera;

  /// The node below which all sounds are created.
  void SetRoot(engine::Node& soundRoot) { _soundsRoot = soundRoot; }

  /// Null when the sound isn't played: unknown, switched off, or too many of its kind already. Music that is switched
  /// off plays without being heard; so does a sound with `playRegardlessEnabled`.
  SoundWrapper* Play(SoundType type, bool playRegardlessEnabled = false);
  /// Null also when the position is off the screen.
  SoundWrapper* PlayAtPosition(SoundType type, engine::vec3 position);
  /// The sound falls silent with the next update.
  void Stop(SoundType type);
  void Stop(const SoundWrapper* wrapper);

  bool IsSoundEnabled() const;
  bool IsMusicEnabled() const;
  void ChangeSoundAvailability(bool isAvailable);
  void ChangeMusicAvailability(bool isAvailable);

  /// Fades all playing sounds of a category to this volume, but none above its own.
  void UpdateCategotyLevel(SoundCategory category, float level);
  SoundType GetActiveMusicType() const;
  /// Fades out the current music, then starts this one. After several calls, the last one counts.
  void ChangeBackgroundMusic(SoundType type);
  /// Removes ended and stopped sounds at once instead of in the next frame.
  void ForceUpdate() { Update(0); }

 private:
  using Wrappers = std::vector<engine::Ref<SoundWrapper>>;

  void Update(float);
  std::vector<SoundWrapper*> Playing(SoundCategory category) const;
  void UpdateCategoryState(SoundCategory category, bool isOn);
  engine::Task<> SwitchMusic();

  std::shared_ptr<const SoundData> _data;
  engine::Ref<engine::Node> _soundsRoot;
  engine::OrderedMap<SoundType, Wrappers> _activeSounds;
  Wrappers _listForDestroy;
  engine::OrderedMap<SoundCategory, bool> _stateByCategory;
  engine::OrderedMap<SoundCategory, float> _levelByCategory;
  SoundType _nextMusic = SoundType::None;
};

}  // namespace game
