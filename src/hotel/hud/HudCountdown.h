#pragma once

#include <functional>

#include "hotel/hud/NotificationWithTimer.h"
#include "ui/Ticking.h"

namespace game {

/// Time that runs out on the HUD, and ticks aloud at its end. Whoever owns it feeds it the time that counts.
class HudCountdown : public engine::Mortal {
 public:
  HudCountdown(NotificationType type, float seconds, std::function<void()> onClick = {});
  ~HudCountdown() override { Stop(); }

  /// As soon as the HUD is there. Those of one type share a place on it: the next one is shown when the first is over.
  void Show();
  void Tick(float deltaTime);
  void AddTime(float seconds) { _length += seconds; }
  /// No more ticking until the next `Tick`.
  void Silence() { _ticking.Set(false); }
  /// For good.
  void Stop();

  bool IsOver() const { return _elapsed >= _length; }
  float Length() const { return _length; }
  float Left() const { return _length - _elapsed; }
  engine::TimeSpan GetTimeRemains() const;
  /// The part of its time that is over.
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
