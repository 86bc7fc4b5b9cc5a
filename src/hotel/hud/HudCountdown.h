#pragma once

#include <functional>

#include "hotel/hud/NotificationWithTimer.h"
#include "ui/Ticking.h"

namespace game {

/// A countdown on the HUD that ticks audibly at its end. Time passes only when its owner calls `Tick`.
class HudCountdown : public engine::Mortal {
 public:
  HudCountdown(NotificationType type, float seconds, std::function<void()> onClick = {});
  ~HudCountdown() override { Stop(); }

  /// Does nothing while there is no HUD, or while it shows another countdown of this type; each `Tick` tries again.
  void Show();
  void Tick(float deltaTime);
  void AddTime(float seconds) { _length += seconds; }
  /// Stops the ticking sound until the next `Tick`.
  void Silence() { _ticking.Set(false); }
  /// Ends the countdown for good, and takes it off the HUD.
  void Stop();

  bool IsOver() const { return _elapsed >= _length; }
  float Length() const { return _length; }
  float Left() const { return _length - _elapsed; }
  engine::TimeSpan GetTimeRemains() const;
  /// How much of the time is over, from 0 to 1.
  float GetProgress() const { return IsOver() ? 1 : _elapsed / _length; }

 private:
  NotificationType _type;
  float _length;       // seconds
  float _elapsed = 0;  // infinite once it was stopped
  std::function<void()> _onClick;
  bool _isOnHud = false;
  Ticking _ticking;
};

}  // namespace game
