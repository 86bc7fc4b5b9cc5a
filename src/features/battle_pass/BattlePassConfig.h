#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/BattlePassTrack.h"
#include "economy/ConditionInfo.h"
#include "economy/PlayerSkinType.h"
#include "economy/Rewards.h"
#include "ui/LocalizationKeys.h"

namespace game::battle_pass {

using Track = BattlePassTrack;
inline constexpr Track kTracks[] = {Track::Free, Track::Pro, Track::Elite};

/// What one stage of a pass pays on one of its tracks. Each level of the hotel opens a stage; every track but the free
/// one must be bought.
struct StageReward {
  HotelId hotel = HotelId::None;
  Track track = Track::None;
  int slot = 0;  // the stage, counted from 0
  Rewards rewards;

  bool IsSamePlace(const StageReward& other) const {
    return hotel == other.hotel && track == other.track && slot == other.slot;
  }
};

/// The passes of all hotels, from content/config/BattlePassConfig.json. What their stages pay is in the remote value
/// "battlePassBalance"; what comes with a bought track is listed with its product in config/Purchases.json.
struct BattlePassConfig {
  struct HotelPass {
    HotelId hotel = HotelId::None;
    LocalizationKeys title;
    static void Describe(engine::Fields<HotelPass>& fields);
  };

  std::vector<HotelPass> hotels;
  std::shared_ptr<ConditionInfo> unlockCondition;
  std::vector<StageReward> rewards;

  static void Describe(engine::Fields<BattlePassConfig>& fields);

  /// Replaces all stages with those of a document. A stage that can't be read is logged and skipped; if none can be
  /// read, nothing changes.
  void LoadStages(const std::string& document);

  /// Empty for a track that nobody sells.
  static std::string ProductOf(HotelId hotel, Track track);
  /// The skin that comes with a bought track.
  static PlayerSkinType SkinOf(HotelId hotel, Track track);
};

}  // namespace game::battle_pass
