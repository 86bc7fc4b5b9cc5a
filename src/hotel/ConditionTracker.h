#pragma once

#include <memory>

#include "core/ICondition.h"
#include "economy/ConditionInfo.h"

namespace game {
class GameData;
class GameSession;
class HotelsController;

/// Tells whether a feature is unlocked, and announces when it gets unlocked. Watches the hotel of the condition while
/// that is open; otherwise reads the saved progress.
///
/// Add a handler, then ask `IsFulFilled` once yourself: a condition that already held when the tracker was made isn't
/// announced. To hear of it only once, call `Deinitialize` in the handler; otherwise it is announced again each time
/// the hotel loads.
class ConditionTracker : public engine::Mortal {
 public:
  /// Returns a tracker that already listens; null when `info` is null or of a kind that can't be tracked.
  static std::shared_ptr<ConditionTracker> CreateNewTracker(HotelsController& hotelsController,
                                                            std::shared_ptr<const ConditionInfo> info);
  ~ConditionTracker() override;

  engine::Event<ConditionTracker&> OnConditionFulFilled;

  bool IsFulFilled() const;
  void Deinitialize();

 protected:
  /// Whether the condition holds in the saved game.
  virtual bool IsReached(const GameData& data) const = 0;
  /// The condition to watch while the hotel is open. Null, with a log line, when the hotel has no such object.
  virtual std::shared_ptr<ICondition> CreateCondition(GameSession& session) const = 0;
  /// Whether the condition counts as met for good once the hotel has reached its first prestige.
  virtual bool IsReachedByPrestige() const { return true; }

 private:
  void Initialize(HotelsController& hotelsController, HotelId hotel);
  void HotelsController_OnHotelLoaded(GameSession& session);
  void HotelsController_OnHotelClosed(GameSession& session);
  void Condition_OnConditionFullfiled(ICondition& condition);
  void StopCondition();

  engine::Ref<HotelsController> _hotelsController;
  HotelId _hotel = HotelId::None;
  std::shared_ptr<ICondition> _condition;  // only while its hotel is open
};

}  // namespace game
