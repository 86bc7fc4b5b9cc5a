#pragma once

#include <memory>
#include <optional>

#include "core/ServiceLocator.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "features/grand_opening/CascadingAwardsConfig.h"

namespace game {
class ConditionTracker;
class GameSession;
struct ItemUpgradeEvent;
}  // namespace game

namespace game::grand_opening {

/// Both enumerations are saved as numbers.
#define CASCADING_EVENT_STATES(X) X(None, 0) X(InProgress, 1) X(LastChance, 2) X(InCooldown, 3)
ENGINE_ENUM(EventState, CASCADING_EVENT_STATES)
#define CASCADING_REWARD_STATES(X) \
  X(Locked, 0) X(Claimed, 1) X(Available, 2) /* reached, track not bought */ X(Pending, 3) /* waits to be taken */
ENGINE_ENUM(RewardState, CASCADING_REWARD_STATES)

/// One prize of the running event. What it pays always comes from the configuration.
struct RewardItem {
  Track track = Track::None;
  int slot = 0;  // its stage, from 0
  int costInBalloon = 0, skipCost = 0;
  RewardState state = RewardState::Locked;
  int skipedCost = 0;  // gems that the player paid to skip to this stage

  static void Describe(engine::Fields<RewardItem>& fields);
};

/// The grand opening: for some days, rooms that are built or improved also bring rosettes, which open stage after
/// stage. Each stage has a prize, and a second one for players who buy the golden track. After a pause the event begins
/// anew.
///
/// It goes by the device's clock, and is only checked while a hotel is open: prizes of an event that ended in between
/// are paid then.
class CascadingAwardsService : public engine::Mortal {
 public:
  CascadingAwardsService();
  ~CascadingAwardsService() override;

  engine::Event<EventState> OnChangeEventState;
  engine::Event<> OnChanged;  // something that the interface shows of the event has changed
  struct Earned {
    int count = 0;
    engine::vec3 from{0};  // where in the hotel they were earned
  };
  engine::Event<Earned> OnTokensEarned;

  const CascadingAwardsConfig& Config() const { return _config; }
  /// When false, the event never starts.
  bool IsEnabled() const { return !_config.stages.empty(); }
  EventState State() const;
  /// The player can see the event and take its prizes.
  bool IsOpen() const { return State() == EventState::InProgress || State() == EventState::LastChance; }
  engine::TimeSpan TimeLeft() const;
  /// Since the event began; goes on after its end.
  engine::TimeSpan TimePassed() const;
  /// Like `TimeLeft` while the event runs; then what is left of the last chance, in which the golden track can still be
  /// bought.
  engine::TimeSpan TimeToClose() const;
  /// None until the player has unlocked the event.
  std::optional<engine::TimeSpan> TimeToNext() const;

  // --- Stages ---
  int StageCount() const { return static_cast<int>(_config.stages.size()); }
  /// The highest open stage, counted from 0.
  int CurrentStage() const;
  int TokenCount() const;
  /// What the next stage costs in rosettes, including those the player already has; 0 when all stages are open.
  int NeededTokens() const;
  /// Rooms bring rosettes: the event runs, and stages are left.
  bool IsIncomeStatus() const { return State() == EventState::InProgress && NeededTokens() > 0; }
  void AddTokens(UpgradeEventType kind, int level, int count, engine::vec3 from);
  /// In gems; falls as the player earns rosettes.
  int SkipPrice() const;
  /// Call it once the price is paid.
  void SkipStage();

  // --- Prizes ---
  std::vector<RewardItem>& Rewards() { return _rewards; }
  const std::vector<RewardItem>& Rewards() const { return _rewards; }
  bool HasPending() const;
  bool IsTrackBought() const;
  /// What the player would get now, without what he owns already. Show this, then pass it to `Claim`.
  game::Rewards ContentOf(const RewardItem& item) const;
  void Claim(RewardItem& item, const game::Rewards& shown, engine::Node* from = nullptr);
  /// Throws when there is no such product.
  static const std::string& ProductId();
  /// Call it once the golden track is paid for. If the event has ended meanwhile, its prizes are granted at once.
  void UnlockTrack();

  /// Counts the purchases in this hotel until it closes.
  void OpenHotel(GameSession& hotel);

  // --- For developers: at once ---
  void StartForTest();
  void EndForTest();

 private:
  void Restore();
  std::vector<RewardItem> NewRewards() const;
  RewardState OpenStateOf(Track track) const;
  void FollowUnlock();
  void Unlock();
  void Check();
  void StartEvent();
  void Finish();
  void PayAndRest();
  void SetState(EventState state);
  void ResetProgress();
  void OpenStages();
  void Hear(const ItemUpgradeEvent& bought);
  game::Rewards Take(RewardState state);
  void Present(const game::Rewards& rewards);
  void Save() const;

  CascadingAwardsConfig _config;
  std::vector<RewardItem> _rewards;
  engine::Ref<GameSession> _hotel;
  std::shared_ptr<ConditionTracker> _unlockTracker;
  std::int64_t _unlockedInFrame = -1;
};

inline CascadingAwardsService& Event() { return The<CascadingAwardsService>(); }

}  // namespace game::grand_opening
