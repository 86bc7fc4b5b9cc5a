#include "ui/UIEventTimer.h"

#include "engine/App.h"

namespace game {

namespace {

std::string Part(std::int64_t number, LocalizationKeys unit, bool isShort) {
  return fmt::format("{:0{}}{}", number, isShort ? 1 : 2, LocalizedText::GetLocalizedText(unit));
}

}  // namespace

void UIEventTimer::Describe(engine::Fields<UIEventTimer>& fields) {
  fields.Add<&UIEventTimer::_updatePeriod>("updatePeriod").Add<&UIEventTimer::_isShort>("isShort");
  fields.Add<&UIEventTimer::_counter1>("counter1").Add<&UIEventTimer::_counter2>("counter2");
}

void UIEventTimer::Initialize(std::function<engine::TimeSpan()> getTime) {
  _getTime = std::move(getTime);
  _currentUpdatePeriod = _updatePeriod;
  _defaultColor = _counter1->Color();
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

void UIEventTimer::ShowTimeWithFormat(engine::TimeSpan timeSpan) {
  const auto all = static_cast<std::int64_t>(engine::RoundHalfEven(std::max(timeSpan.TotalSeconds(), 0.0)));
  const std::string parts[] = {Part(all / 86400, "halloween_popup_time_days"_text, _isShort),
                               Part(all / 3600 % 24, "halloween_popup_time_hours"_text, _isShort),
                               Part(all / 60 % 60, "halloween_popup_time_min"_text, _isShort),
                               Part(all % 60, "halloween_popup_time_seconds"_text, _isShort)};
  const int largest = all >= 86400 ? 0 : all >= 3600 ? 1 : 2;
  const std::string &first = parts[largest], &second = parts[largest + 1];
  _counter1->SetValue(_counter2 ? first : first + " " + second);
  if (_counter2) _counter2->SetValue(second);
}

void UIEventTimer::SetTextColor(std::optional<engine::Color> color) {
  _counter1->SetColor(color.value_or(_defaultColor));
  if (_counter2) _counter2->SetColor(color.value_or(_defaultColor));
}

}  // namespace game
