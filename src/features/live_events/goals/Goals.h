#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "features/live_events/LiveEvents.h"
#include "ui/Tabs.h"
#include "ui/UIEventTimer.h"

/// The goals of a hunt: prizes for reaching so many points.
namespace game::live_events {

/// Follows the points as long as the event runs.
engine::Task<> WatchGoals(GameSession& hotel);
bool IsReached(const PersonalGoalsInfo& goal);
/// Pays a goal that was reached; a second call does nothing.
void ClaimGoal(std::size_t index);
EventPart GoalsPart();

/// One goal on the ladder of `GoalsPage`.
class GoalRow : public engine::Component {
 public:
  static void Describe(engine::Fields<GoalRow>& fields);
  void OnCreated() override;
  void Initialize(std::size_t index);
  void Refresh();

 private:
  void Collect();
  void ShowBonus(const Rewards& prizes);

  engine::Ref<engine::Image> _card, _badge, _prize;
  engine::Ref<engine::Text> _amount, _points, _number, _bonus;
  engine::Ref<engine::Node> _check, _emblem;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Button> _collect;
  std::size_t _index = 0;
};

/// The goals as a ladder, from the bottom up; a sign at the top of its filled rail shows the player's points.
class GoalsPage : public TabContent {
 public:
  static void Describe(engine::Fields<GoalsPage>& fields);
  void OnEnabled() override;
  void UpdateState() override;

 private:
  void ShowRail();
  void GoHere();

  engine::PrefabRef _row, _grandPrize;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Node> _rows, _rail, _sign;
  engine::Ref<engine::Text> _points;
};

}  // namespace game::live_events
