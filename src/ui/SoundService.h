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

  /// The camera of the open hotel; without one nothing is played at a place.
  engine::Ref<engine::Camera> HotelCamera;

  /// What all sounds are made under.
  void SetRoot(engine::Node& soundRoot) { _soundsRoot = soundRoot; }

  /// None when it isn't played: unknown, switched off, or too many of its kind already. With `playRegardlessEnabled` a
  /// sound that is switched off plays without being heard.
  SoundWrapper* Play(SoundType type, bool playRegardlessEnabled = false);
  /// None also when the place is out of the picture.
  SoundWrapper* PlayAtPosition(SoundType type, engine::vec3 position);
  /// They fall silent with the next update.
  void Stop(SoundType type);
  void Stop(const SoundWrapper* wrapper);

  bool IsSoundEnabled() const;
  bool IsMusicEnabled() const;
  void ChangeSoundAvailability(bool isAvailable);
  void ChangeMusicAvailability(bool isAvailable);

  /// Fades all playing sounds of a category to this volume, none above its own.
  void UpdateCategotyLevel(SoundCategory category, float level);
  SoundType GetActiveMusicType() const;
  /// Fades out what plays, then starts the other. The last call counts.
  void ChangeBackgroundMusic(SoundType type);
  /// Removes what has ended now instead of in the next frame.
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
