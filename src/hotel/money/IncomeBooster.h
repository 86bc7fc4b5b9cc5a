#pragma once

#include <memory>
#include <string>

#include "hotel/hud/HudCountdown.h"

namespace game {

/// Doubles the value of all banknotes in the hotel for as long as this object exists, except those from money offers.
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

/// Premium income for some time, with a countdown on the HUD. Time passes only when its owner calls `Tick`. It ends by
/// itself, or when its owner destroys it.
class IncomeBooster : public engine::Mortal {
 public:
  /// `source` and `doubleReward` only go into the event that announces its start.
  IncomeBooster(float minutes, std::string source, bool doubleReward);

  /// While another booster runs, adds its time to that one and ends itself, so that no minute is lost. `isNew` is false
  /// when it continues one that was announced before.
  void Activate(bool isNew = true);
  /// The booster that doubles the income now, if any.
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
