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

/// Both are saved by their numbers.
#define CASCADING_EVENT_STATES(X) X(None, 0) X(InProgress, 1) X(LastChance, 2) X(InCooldown, 3)
ENGINE_ENUM(EventState, CASCADING_EVENT_STATES)
#define CASCADING_REWARD_STATES(X) \
  X(Locked, 0) X(Claimed, 1) X(Available, 2) /* only its track is closed */ X(Pending, 3) /* waits to be taken */
ENGINE_ENUM(RewardState, CASCADING_REWARD_STATES)

/// One prize of the running event. What it pays always comes from the configuration.
struct RewardItem {
  Track track = Track::None;
  int slot = 0;  // its stage, from 0
  int costInBalloon = 0, skipCost = 0;
  RewardState state = RewardState::Locked;
  int skipedCost = 0;  // the gems that were paid to skip the way to it

  static void Describe(engine::Fields<RewardItem>& fields);
};

/// The grand opening: for some days rooms that are built or improved bring rosettes, too, and these open stage after
/// stage. Each has a prize, and another one for who buys the golden track. Then it rests, and begins anew.
///
/// It goes by the device's clock, and only while a hotel is open: what has ended meanwhile is paid then.
class CascadingAwardsService : public engine::Mortal {
 public:
  CascadingAwardsService();
  ~CascadingAwardsService() override;

  engine::Event<EventState> OnChangeEventState;
  engine::Event<> OnChanged;  // of anything that is shown of it
  struct Earned {
    int count = 0;
    engine::vec3 from{0};  // a place in the hotel
  };
  engine::Event<Earned> OnTokensEarned;

  const CascadingAwardsConfig& Config() const { return _config; }
  /// Else it is switched off, and never comes.
  bool IsEnabled() const { return !_config.stages.empty(); }
  EventState State() const;
  /// It can be seen, and its prizes taken.
  bool IsOpen() const { return State() == EventState::InProgress || State() == EventState::LastChance; }
  engine::TimeSpan TimeLeft() const;
  /// Since it began, also after its end.
  engine::TimeSpan TimePassed() const;
  /// The same with its last chance, in which the golden track can still be bought.
  engine::TimeSpan TimeToClose() const;
  /// None for who hasn't come to it yet.
  std::optional<engine::TimeSpan> TimeToNext() const;

  // --- Stages ---
  int StageCount() const { return static_cast<int>(_config.stages.size()); }
  /// The highest one that is open, from 0.
  int CurrentStage() const;
  int TokenCount() const;
  /// For the next stage; 0 when all are open.
  int NeededTokens() const;
  /// Rooms bring rosettes: the event runs, and stages are left.
  bool IsIncomeStatus() const { return State() == EventState::InProgress && NeededTokens() > 0; }
  void AddTokens(UpgradeEventType kind, int level, int count, engine::vec3 from);
  /// In gems; falls with each rosette.
  int SkipPrice() const;
  /// It was paid.
  void SkipStage();

  // --- Prizes ---
  std::vector<RewardItem>& Rewards() { return _rewards; }
  const std::vector<RewardItem>& Rewards() const { return _rewards; }
  bool HasPending() const;
  bool IsTrackBought() const;
  /// With money of the open hotel.
  game::Rewards PrizeOf(const RewardItem& item) const;
  /// What the player would really get now: shown first, then claimed.
  game::Rewards ContentOf(const RewardItem& item) const;
  void Claim(RewardItem& item, const game::Rewards& shown, engine::Node* from = nullptr);
  /// Throws when the store doesn't know it.
  static const std::string& ProductId();
  /// It was paid for. When the event has ended meanwhile, its prizes come at once.
  void UnlockTrack();

  /// Belongs to the hotel.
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
