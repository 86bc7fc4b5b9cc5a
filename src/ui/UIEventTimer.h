#pragma once

#include "engine/base/Date.h"
#include "ui/LocalizedText.h"

namespace game {

/// Counts down to the end of an offer or event, in one text or in two.
class UIEventTimer : public engine::Component {
 public:
  engine::Event<> onTimerCompleted;

  static void Describe(engine::Fields<UIEventTimer>& fields);
  void OnUpdate() override;

  /// Runs until the time that this tells is over.
  void Initialize(std::function<engine::TimeSpan()> getTime);
  void SetTimerCompleteAction(std::function<void()> action) { _timerCompleteCallback = std::move(action); }
  void ShowTimeWithFormat(engine::TimeSpan timeSpan);
  /// None: the colour that it had at first.
  void SetTextColor(std::optional<engine::Color> color = {});

 private:
  float _updatePeriod = 1;
  bool _isShort = false;  // "1d 4h" in place of "01d 04h"
  engine::Ref<LocalizedText> _counter1, _counter2;
  std::function<void()> _timerCompleteCallback;
  std::function<engine::TimeSpan()> _getTime;
  float _currentUpdatePeriod = 0;
  engine::Color _defaultColor;
};

}  // namespace game
