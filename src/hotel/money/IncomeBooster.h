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
/// with `Tick`. It ends by itself, and with its owner. Where one runs already, the minutes of the next come on top.
class IncomeBooster : public engine::Mortal {
 public:
  /// `source` and `doubleReward` are only told to whoever hears of its start.
  IncomeBooster(float minutes, std::string source, bool doubleReward);

  void Activate();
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
