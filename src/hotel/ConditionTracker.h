#pragma once

#include <memory>

#include "core/ICondition.h"
#include "economy/ConditionInfo.h"

namespace game {
class GameData;
class GameSession;
class HotelsController;

/// Tells whether a feature is unlocked, and when it becomes so: from the living hotel while that is open, else from the
/// saved progress.
///
/// Add a handler, then ask `IsFulFilled` once yourself: what held already when the tracker was made was told to nobody.
/// Whoever wants to hear of it once calls `Deinitialize` in the handler; else it is told again with each load of the
/// hotel.
class ConditionTracker : public engine::Mortal {
 public:
  /// Already listening; none without a condition.
  static std::shared_ptr<ConditionTracker> CreateNewTracker(HotelsController& hotelsController,
                                                            std::shared_ptr<const ConditionInfo> info);
  ~ConditionTracker() override;

  engine::Event<ConditionTracker&> OnConditionFulFilled;

  bool IsFulFilled() const;
  void Deinitialize();

 protected:
  /// What the saved game says.
  virtual bool IsReached(const GameData& data) const = 0;
  /// What to watch while the hotel is open; none, with a log line, when it lacks the object.
  virtual std::shared_ptr<ICondition> CreateCondition(GameSession& session) const = 0;
  /// Whoever has taken the hotel to its next prestige has reached this once.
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
