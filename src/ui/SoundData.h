#pragma once

#include <vector>

#include "core/HotelId.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Ease.h"
#include "ui/SoundType.h"

namespace game {

struct SoundInfo {
  SoundType key = SoundType::None;
  SoundCategory category = SoundCategory::Sound;
  engine::SoundRef clip;
  float volume = 1;
  bool isLoop = false;
  bool allowMultiple = true;  // more than one at a time
  int maxSoundsCount = 3;     // at a time
  bool is3DSound = false;
  engine::Curve soundCurve;  // from here on for 3D sounds only: volume by fraction of the largest distance
  int soundMaxDistance = 0;
  int spread = 0;  // degrees

  static void Describe(engine::Fields<SoundInfo>& fields);
};

/// The catalogue of sounds.
struct SoundData {
  struct MusicByHotel {
    HotelId hotel = HotelId::None;
    SoundType music = SoundType::None;
    static void Describe(engine::Fields<MusicByHotel>& fields);
  };

  std::vector<SoundInfo> infos;
  std::vector<MusicByHotel> hotelThemes;

  static void Describe(engine::Fields<SoundData>& fields);

  /// Null when the catalogue doesn't list the sound.
  const SoundInfo* GetAudio(SoundType type) const;
  SoundType GetMusicByHotel(HotelId hotel) const;
};

}  // namespace game
