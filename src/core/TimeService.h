#pragma once

#include <deque>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace game {

/// Passes the engine's frame calls on to TimeService.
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
  /// Removes one matching callback when the next tick begins.
  void UnsubscribeFromUpdate(Callback callback, UpdateType type = UpdateType::Default);

 private:
  struct Tick {
    std::deque<Callback> items;  // a deque, since a callback may add others while it runs
    std::vector<Callback> itemsToDisable;
    void Run(float seconds);
  };

  void Timer_OnTimeUpdated() { _default.Run(DeltaTime()); }
  void Timer_OnFixedTimeUpdated() { _fixed.Run(FixedDeltaTime()); }
  Tick* TickOf(UpdateType type);

  Tick _default;
  Tick _fixed;
};

/// Real seconds since the start, rounded; halves go to the even number.
int CurrentTimeSinceStartup();

}  // namespace game
