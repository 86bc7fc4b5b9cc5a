#pragma once

#include "engine/base/Date.h"
#include "ui/LocalizedText.h"

namespace game {

/// Counts down to the end of an offer or event.
class UIEventTimer : public engine::Component {
 public:
  engine::Event<> onTimerCompleted;

  static void Describe(engine::Fields<UIEventTimer>& fields);
  void OnUpdate() override;

  /// Runs until `getTime`, which returns the time left, is down to 0.
  void Initialize(std::function<engine::TimeSpan()> getTime);
  void SetTimerCompleteAction(std::function<void()> action) { _timerCompleteCallback = std::move(action); }
  void ShowTimeWithFormat(engine::TimeSpan timeSpan);
  /// The time that was shown last; empty when the timer isn't running.
  std::optional<engine::TimeSpan> TimeLeft() const { return _left; }

 private:
  float _updatePeriod = 1;
  engine::Ref<LocalizedText> _counter;
  std::function<void()> _timerCompleteCallback;
  std::function<engine::TimeSpan()> _getTime;
  std::optional<engine::TimeSpan> _left;
  float _currentUpdatePeriod = 0;
};

}  // namespace game
