#pragma once

#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace game {
class BaseUpgrader;

/// The player asked what to do next. `itemName`: what he was shown; empty when nothing is for sale.
struct AnalyticsGoalHintUsed {
  std::string itemName;
};

/// Knows what the player should buy next in this hotel, and points the camera at it when he asks.
class CharacterGoalsHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<CharacterGoalsHandler>&) {}
  void OnCreated() override;

  /// Makes an object a goal while an event's price tag stands at it (see `EndGameZones`).
  void AddEndGamePoint(BaseUpgrader& upgrader);
  void RemoveEndGamePoint(BaseUpgrader& upgrader);

  /// The most important goal that the player can pay for, or else the most important of all.
  BaseUpgrader* CalculateNearestGoal() const;
  /// Where to go for the next goal; none while the player can't buy it.
  engine::Node* FindPayableGoal() const;

 private:
  void Events_Listener(const IEvent& evt);
  void PointAt(engine::vec3 place);

  std::vector<engine::Ref<BaseUpgrader>> _upgraders;
  engine::Ref<engine::Node> _arrow;
};

}  // namespace game
