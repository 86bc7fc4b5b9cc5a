/*
 * Answers whether an unlock condition holds from two sources: a live condition while its hotel is
 * open, and the saved game otherwise. The factory picks a tracker by the kind of info; each kind
 * supplies the check of saved data and the condition to watch. The base class follows the loading
 * and closing of hotels, creates the live condition on load and drops it on close. A condition
 * that is met, whether at load or later, is passed on through OnConditionFulFilled.
 */
#include "hotel/ConditionTracker.h"

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "engine/base/Log.h"
#include "hotel/Conditions.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"

namespace game {

namespace {

// A null result leaves the tracker without a live condition, so IsFulFilled goes by prestige and
// saved data.
std::shared_ptr<ICondition> WatchUpgrader(GameSession& session, const std::string& id, int level) {
  BaseUpgrader* upgrader = FindUpgrader(session, id);
  if (upgrader) return std::make_shared<IsLevelReachedCondition>(upgrader, level);
  engine::LogError("upgrader {} not found in hotel: {}", id, engine::ToName(session.hotel));
  return nullptr;
}

class HotelLevelReachedTracker : public ConditionTracker {
 public:
  explicit HotelLevelReachedTracker(const HotelLevelReachedConditionInfo& info) : _info(info) {}
  bool IsReached(const GameData& data) const override { return data.GetHotelLevel(_info.hotel, false) >= _info.level; }
  std::shared_ptr<ICondition> CreateCondition(GameSession&) const override {
    // Takes no hotel, because the condition asks for the current one itself; the base class
    // creates it only when the loaded hotel is the one in the info.
    return std::make_shared<HotelLevelReachedCondition>(_info.level);
  }

 private:
  HotelLevelReachedConditionInfo _info;
};

class ObjectUnlockedTracker : public ConditionTracker {
 public:
  explicit ObjectUnlockedTracker(const ObjectUnlockedConditionInfo& info) : _info(info) {}
  // Unlocked means level 1 or higher.
  bool IsReached(const GameData& data) const override { return data.IsUpgradeLevelReached(_info.hotel, _info.id, 1); }
  std::shared_ptr<ICondition> CreateCondition(GameSession& session) const override {
    return WatchUpgrader(session, _info.id, 1);
  }
  // This also keeps IsFulFilled from asking the live condition, so the answer rests on saved data
  // alone.
  bool IsReachedByPrestige() const override { return false; }

 private:
  ObjectUnlockedConditionInfo _info;
};

class UpgradeLevelReachedTracker : public ConditionTracker {
 public:
  explicit UpgradeLevelReachedTracker(const UpgradeLevelReachedConditionInfo& info) : _info(info) {}
  bool IsReached(const GameData& data) const override { return data.IsUpgradeLevelReached(_info); }
  std::shared_ptr<ICondition> CreateCondition(GameSession& session) const override {
    return WatchUpgrader(session, _info.id, _info.level);
  }

 private:
  UpgradeLevelReachedConditionInfo _info;
};

template <class Info, class Tracker>
std::shared_ptr<ConditionTracker> TryCreate(const ConditionInfo* info) {
  // The cast of a null pointer gives null, so a null info passes through each attempt and yields
  // no tracker.
  const auto* known = dynamic_cast<const Info*>(info);
  return known ? std::make_shared<Tracker>(*known) : nullptr;
}

}  // namespace

std::shared_ptr<ConditionTracker> ConditionTracker::CreateNewTracker(HotelsController& hotelsController,
                                                                     std::shared_ptr<const ConditionInfo> info) {
  auto tracker = TryCreate<UpgradeLevelReachedConditionInfo, UpgradeLevelReachedTracker>(info.get());
  if (!tracker) tracker = TryCreate<HotelLevelReachedConditionInfo, HotelLevelReachedTracker>(info.get());
  if (!tracker) tracker = TryCreate<ObjectUnlockedConditionInfo, ObjectUnlockedTracker>(info.get());
  // Called on the finished object, since it may call the virtual CreateCondition at once. A
  // tracker exists only if `info` wasn't null, which makes `info->hotel` valid here.
  if (tracker) tracker->Initialize(hotelsController, info->hotel);
  return tracker;
}

ConditionTracker::~ConditionTracker() { StopCondition(); }

void ConditionTracker::Initialize(HotelsController& hotelsController, HotelId hotel) {
  _hotelsController = hotelsController;
  _hotel = hotel;
  // The load event of a hotel that is already open has passed, so its handler is called by hand.
  // Nobody can have subscribed to this tracker yet, hence the need to ask IsFulFilled afterwards.
  if (hotelsController.Session) HotelsController_OnHotelLoaded(*hotelsController.Session);
  hotelsController.OnHotelLoaded.Add(this, &ConditionTracker::HotelsController_OnHotelLoaded);
  hotelsController.OnHotelClosed.Add(this, &ConditionTracker::HotelsController_OnHotelClosed);
}

void ConditionTracker::Deinitialize() {
  if (_hotelsController) {
    _hotelsController->OnHotelLoaded.Remove(this, &ConditionTracker::HotelsController_OnHotelLoaded);
    _hotelsController->OnHotelClosed.Remove(this, &ConditionTracker::HotelsController_OnHotelClosed);
  }
  StopCondition();
}

bool ConditionTracker::IsFulFilled() const {
  if (IsReachedByPrestige()) {
    if (The<GameData>().GetHotelPrestige(_hotel) > 0) return true;
    // The live condition can say yes before the saved data is asked; if it says no, the saved data
    // still decides.
    if (_condition && _condition->IsTrue()) return true;
  }
  return IsReached(The<GameData>());
}

void ConditionTracker::HotelsController_OnHotelLoaded(GameSession& session) {
  if (session.hotel != _hotel) return;
  // A second load without a close between them would otherwise leave the old condition subscribed.
  StopCondition();
  _condition = CreateCondition(session);
  if (!_condition) return;
  _condition->Initialize();
  if (_condition->IsTrue()) {
    // No subscription is needed here, but the condition is kept, so IsFulFilled can go on asking
    // it until the hotel closes.
    OnConditionFulFilled.Raise(*this);
  } else {
    _condition->OnConditionFullfiled.Add(this, &ConditionTracker::Condition_OnConditionFullfiled);
  }
}

void ConditionTracker::HotelsController_OnHotelClosed(GameSession&) { StopCondition(); }

void ConditionTracker::Condition_OnConditionFullfiled(ICondition& condition) {
  // Unsubscribed first, so one load announces a change only once, though conditions may raise
  // repeatedly while they hold. `_condition` itself stays set.
  condition.OnConditionFullfiled.Remove(this, &ConditionTracker::Condition_OnConditionFullfiled);
  condition.Deinitialize();
  OnConditionFulFilled.Raise(*this);  // must come last: a handler may destroy this tracker
}

void ConditionTracker::StopCondition() {
  // The field is emptied before the cleanup, so a repeated call finds nothing to do, while the
  // local pointer keeps the condition alive to the end.
  const auto condition = std::exchange(_condition, nullptr);
  if (!condition) return;
  condition->OnConditionFullfiled.Remove(this, &ConditionTracker::Condition_OnConditionFullfiled);
  condition->Deinitialize();
}

}  // namespace game
