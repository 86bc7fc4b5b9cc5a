#pragma once

#include <memory>
#include <string>

#include "engine/base/Date.h"
#include "engine/base/Mortal.h"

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
  ~IncomeBooster() override { Terminate(); }

  void Activate();
  void Tick(float deltaTime);
  void AddTime(float minutes) { _duration += minutes * 60; }
  void PauseTimer();
  void ResumeTimer() { _isActive = true; }
  void Terminate();

  bool IsExpired() const { return _currentTime >= _duration; }
  float TimeLeftInSeconds() const { return _duration - _currentTime; }
  engine::TimeSpan GetTimeRemains() const;
  /// The part of its time that is over.
  float GetProgress() const;

 private:
  void ShowOnHud();
  void SetTickingSound(bool isOn);

  float _duration;         // seconds
  float _currentTime = 0;  // infinite once it has ended
  std::string _source;
  bool _doubleReward;
  bool _isActive = false;
  bool _isTicking = false;
  std::shared_ptr<PremiumIncome> _premiumIncome;
};

}  // namespace game
