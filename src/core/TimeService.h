#pragma once

#include <deque>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {

/// The engine's hook for TimeService.
class Timer : public engine::Component {
 public:
  engine::Event<> OnTimeUpdated;
  engine::Event<> OnFixedTimeUpdated;

  void OnUpdate() override { OnTimeUpdated.Raise(); }
  void OnFixedUpdate() override { OnFixedTimeUpdated.Raise(); }
};

/// Calls plain services once a frame or once a physics step with the seconds since the last call, in the order in which
/// they subscribed. An error of one of them ends the tick; the next frame calls everybody again.
class TimeService : public engine::Mortal {
 public:
  enum class UpdateType { None, Default, Fixed };
  using Callback = engine::Handler<float>;

  /// Makes the node "Timer", which survives every scene.
  TimeService();

  /// Game time since the last frame, and the length of a physics step.
  float DeltaTime() const;
  float FixedDeltaTime() const;

  /// Called from the next tick on; twice when subscribed twice.
  void SubscribeOnUpdate(Callback callback, UpdateType type = UpdateType::Default);
  /// Takes off one equal callback when the next tick begins.
  void UnsubscribeFromUpdate(Callback callback, UpdateType type = UpdateType::Default);

 private:
  struct Tick {
    std::deque<Callback> items;  // its entries stay in place while others are added
    std::vector<Callback> itemsToDisable;
    void Run(float seconds);
  };

  void Timer_OnTimeUpdated() { _default.Run(DeltaTime()); }
  void Timer_OnFixedTimeUpdated() { _fixed.Run(FixedDeltaTime()); }
  Tick* TickOf(UpdateType type);

  Tick _default;
  Tick _fixed;
};

/// Whole real seconds, halves to the even neighbour.
int CurrentTimeSinceStartup();

}  // namespace game
