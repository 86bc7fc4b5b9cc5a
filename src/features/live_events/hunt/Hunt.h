#pragma once

#include "core/Disposable.h"
#include "core/GameEventSystem.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/hunt/Creature.h"
#include "hotel/GameSession.h"

/// Creatures run through the hotel, and the player runs after them.
namespace game::live_events {

/// Lets creatures loose as long as the event runs, and helps the player to catch them.
class Hunt : public engine::Component {
 public:
  static void Describe(engine::Fields<Hunt>&) {}
  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override;

  const std::vector<engine::Ref<RunningCreature>>& Creatures() const { return _creatures; }

 private:
  void Follow(bool isInProcess);
  void Events_Listener(const IEvent& evt);
  int CountAtStart() const;
  void LetLoose();
  /// A random way on which creatures may run and none does yet; null when there is none.
  const Way* FindFreeWay();

  bool CanCatch() const;
  RunningCreature* FindNearest() const;
  void Chase(RunningCreature* creature);
  static void TurnTo(const RunningCreature& creature);
  void HoldTool(bool isHeld);
  void Caught(RunningCreature& creature);

  Ways _ways;
  std::vector<engine::Ref<RunningCreature>> _creatures;  // still running
  engine::Ref<RunningCreature> _chased;
  engine::Ref<engine::Node> _tool;
  engine::Ref<SoundWrapper> _toolSound;
  double _lackedToolAt = -100;  // game seconds
  bool _lacksTool = false;
  Disposables _subscriptions;
};

}  // namespace game::live_events
