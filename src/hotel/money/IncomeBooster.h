#pragma once

#include <memory>
#include <string>

#include "hotel/hud/HudCountdown.h"

namespace game {

/// Every bill is worth twice as much while anybody holds one of these.
class PremiumIncome {
 public:
  static std::shared_ptr<PremiumIncome> Begin();
  ~PremiumIncome();

 private:
  PremiumIncome() = default;
};

struct DailyIncomeBoosterActivatedEvent {
  int Duration = 0;  // seconds
  bool DoubleReward = false;
  std::string Source;
};

/// Premium income for some time, with a countdown on the HUD. Its owner keeps it, and feeds it the time that counts
/// with `Tick`. It ends by itself, and with its owner.
class IncomeBooster : public engine::Mortal {
 public:
  /// `source` and `doubleReward` are only told to whoever hears of its start.
  IncomeBooster(float minutes, std::string source, bool doubleReward);

  /// While another one runs, that one gets its time on top, and it is over itself: nobody loses a minute. `isNew` is
  /// false for the rest of one that everybody has heard of.
  void Activate(bool isNew = true);
  /// The one that doubles the income now, if any.
  static IncomeBooster* Running();
  void Tick(float deltaTime);
  void AddTime(float minutes) { _time.AddTime(minutes * 60); }
  void PauseTimer();
  void ResumeTimer() { _isActive = true; }
  void Terminate();

  bool IsExpired() const { return _time.IsOver(); }
  float TimeLeftInSeconds() const { return _time.Left(); }
  engine::TimeSpan GetTimeRemains() const { return _time.GetTimeRemains(); }
  /// The part of its time that is over.
  float GetProgress() const { return _time.GetProgress(); }

 private:
  HudCountdown _time;
  std::string _source;
  bool _doubleReward;
  bool _isActive = false;
  std::shared_ptr<PremiumIncome> _premiumIncome;
};

}  // namespace game
