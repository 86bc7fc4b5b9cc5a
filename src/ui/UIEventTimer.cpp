#include "ui/UIEventTimer.h"

#include "engine/App.h"
#include "ui/TimeText.h"

namespace game {

void UIEventTimer::Describe(engine::Fields<UIEventTimer>& fields) {
  fields.Add<&UIEventTimer::_updatePeriod>("updatePeriod").Add<&UIEventTimer::_counter>("counter");
}

void UIEventTimer::Initialize(std::function<engine::TimeSpan()> getTime) {
  _getTime = std::move(getTime);
  _currentUpdatePeriod = _updatePeriod;
  _defaultColor = _counter->Color();
}

void UIEventTimer::OnUpdate() {
  if (!_getTime) return;
  _currentUpdatePeriod += engine::App::Get().time.delta;
  if (_currentUpdatePeriod < _updatePeriod) return;
  _currentUpdatePeriod = 0;
  const engine::TimeSpan left = _getTime();
  ShowTimeWithFormat(left);
  if (left.TotalSeconds() > 0) return;
  _getTime = {};  // first: whoever hears of the end may start it anew
  onTimerCompleted.Raise();
  if (const auto callback = _timerCompleteCallback) callback();
}

void UIEventTimer::ShowTimeWithFormat(engine::TimeSpan timeSpan) { _counter->SetValue(ToTimeText(timeSpan)); }

void UIEventTimer::SetTextColor(std::optional<engine::Color> color) {
  _counter->SetColor(color.value_or(_defaultColor));
}

}  // namespace game
