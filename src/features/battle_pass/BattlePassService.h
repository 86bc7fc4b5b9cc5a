#pragma once

#include "core/GameEventSystem.h"
#include "features/battle_pass/BattlePassConfig.h"

namespace engine {
class Node;
}
namespace game {
class GameSession;
}  // namespace game
namespace game::battle_pass {

#define PASSES_REWARD_STATES(X) X(Locked, 0) X(Pending, 1) /* reached, not taken */ X(Claimed, 2)
ENGINE_ENUM(RewardState, PASSES_REWARD_STATES)

struct RewardItem : StageReward {
  RewardState state = RewardState::Locked;
};

struct HotelTrack {
  HotelId hotel = HotelId::None;
  Track track = Track::None;
  bool isUnlocked = false;  // the rewards on this track may be taken
  static void Describe(engine::Fields<HotelTrack>& fields);
};

/// What the player has reached, bought and taken of the passes of all hotels. What a reward pays always comes from the
/// configuration; only the states are saved.
class BattlePassService : public engine::Mortal {
 public:
  BattlePassService();

  engine::Event<const RewardItem&> OnRewardStatusUpdate;  // a reward was reached or taken
  engine::Event<const HotelTrack&> OnHotelTrackStatusUpdate;

  const BattlePassConfig& Config() const { return _config; }
  /// The open hotel's rewards on a track, in the order of the stages. The pointers stay valid as long as the service
  /// lives.
  std::vector<RewardItem*> RewardsOf(Track track);
  bool IsTrackUnlocked(HotelId hotel, Track track) const;
  /// The player can take it now.
  bool IsReady(const RewardItem& reward) const;
  bool HasReady() const;
  /// What the reward pays, with something else in place of a skin that the player already owns. Once taken, it is shown
  /// as configured.
  Rewards ContentsOf(const RewardItem& reward) const;
  /// The pass is unlocked, and some of its rewards aren't taken yet.
  bool CanOpen() const;
  /// The player has taken a reward before, in whatever hotel.
  bool WasUsed() const;

  /// Pays a reward if the player can take it; money flies from `from`. A skin is granted, but not presented.
  void Claim(RewardItem& reward, engine::Node* from = nullptr);
  /// Notes that a track was bought, even one that is no longer configured.
  void UnlockTrack(HotelId hotel, Track track);

 private:
  struct SaveData;

  void Restore();
  void AddTracks();
  void AddRewards();
  engine::Task<> Unlock();
  void HotelsController_OnHotelLoaded(GameSession& session);
  void UpdateRewardsStatus();
  void TellOfSkin(const RewardItem& reward) const;
  void Save() const;
  HotelTrack* FindTrack(HotelId hotel, Track track);

  BattlePassConfig _config;
  std::vector<RewardItem> _rewards;
  std::vector<HotelTrack> _tracks;
  bool _isFeatureUnlocked = false;
};

}  // namespace game::battle_pass
