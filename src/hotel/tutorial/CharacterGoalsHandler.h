#pragma once

#include <string>
#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"

namespace game {
class BaseUpgrader;

/// The goal hint was asked for; the object that it pointed at, or empty.
struct AnalyticsGoalHintUsed {
  std::string itemName;
};

/// Knows what the player should buy next in this hotel, and lets the camera point at it when it is asked.
class CharacterGoalsHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<CharacterGoalsHandler>&) {}
  void OnCreated() override;

  /// Zones of events that stand there for a while.
  void AddEndGamePoint(BaseUpgrader& upgrader);
  void RemoveEndGamePoint(BaseUpgrader& upgrader);

  /// The most important one that can be paid, or else the most important one.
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
