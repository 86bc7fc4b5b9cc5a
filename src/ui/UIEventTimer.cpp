/*
 * Polls a function for the time left once per period, shows the result and reports the end once.
 * As the time is asked for rather than summed up here, late frames add no error.
 */
#include "ui/UIEventTimer.h"

#include "engine/App.h"
#include "ui/TimeText.h"

namespace game {

void UIEventTimer::Describe(engine::Fields<UIEventTimer>& fields) {
  fields.Add<&UIEventTimer::_updatePeriod>("updatePeriod").Add<&UIEventTimer::_counter>("counter");
}

void UIEventTimer::Initialize(std::function<engine::TimeSpan()> getTime) {
  _getTime = std::move(getTime);
  _left.reset();
  // Starts with a full period, so the first update shows the time at once.
  _currentUpdatePeriod = _updatePeriod;
}

void UIEventTimer::OnUpdate() {
  if (!_getTime) return;
  _currentUpdatePeriod += engine::App::Get().time.delta;
  if (_currentUpdatePeriod < _updatePeriod) return;
  _currentUpdatePeriod = 0;
  const engine::TimeSpan left = _getTime();
  _left = left;
  ShowTimeWithFormat(left);
  if (left.TotalSeconds() > 0) return;
  _left.reset();
  _getTime = {};  // cleared first, as a listener may start the timer again
  onTimerCompleted.Raise();
  // Runs a copy, so the action may replace itself through SetTimerCompleteAction while it runs.
  if (const auto callback = _timerCompleteCallback) callback();
}

void UIEventTimer::ShowTimeWithFormat(engine::TimeSpan timeSpan) { _counter->SetValue(ToTimeText(timeSpan)); }

}  // namespace game
