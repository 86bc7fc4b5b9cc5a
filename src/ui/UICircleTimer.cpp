/*
 * Counts a time down in unscaled seconds and shows it as the fill of an image, with a number that
 * appears near the end. Initialize starts it, then OnUpdate lowers the time and redraws until it
 * runs out.
 */
#include "ui/UICircleTimer.h"

#include <algorithm>

#include "engine/App.h"

namespace game {

void UICircleTimer::Describe(engine::Fields<UICircleTimer>& fields) {
  using T = UICircleTimer;
  fields.Add<&T::_frontImage>("frontImage").Add<&T::_timerText>("timerText");
  fields.Add<&T::_bounceLastSeconds>("bounceLastSeconds").Add<&T::_bounceScale>("bounceScale");
  fields.Add<&T::_bounceDuration>("bounceDuration");
}

void UICircleTimer::Initialize(float time, float targetTime) {
  _timer = time;
  _targetTime = targetTime;
  _frontImage->fillAmount = 1;
  _timerText->GetNode().SetActive(false);
  // A bounce killed midway leaves the text enlarged, so its scale is reset below.
  _bounceTween.Kill();
  _timerText->GetNode().SetLocalScale(1);
}

void UICircleTimer::OnUpdate() {
  if (_timer < 0) return;
  _timer -= engine::App::Get().time.unscaledDelta;
  // The jump to -1 stops later updates, while this one still draws the empty ring and a 0.
  if (_timer <= 0) _timer = -1;
  UpdateView();
}

void UICircleTimer::UpdateView() {
  _frontImage->fillAmount = _targetTime > 0 ? std::clamp(_timer / _targetTime, 0.0f, 1.0f) : 0;
  // A new bounce waits for the last to end, so with the default 0.3 s each way they come about
  // every 0.6 s, not once a second.
  if (_timer > 0 && _timer <= static_cast<float>(_bounceLastSeconds) && !_bounceTween.IsAlive()) {
    _timerText->GetNode().SetActive(true);
    Bounce();
  }
  // Halves go to the even number: 4.5 shows 4, and 3.5 shows 4 too. The stopped value -1 is shown
  // as 0.
  _timerText->SetValue(std::to_string(static_cast<int>(engine::RoundHalfEven(std::max(_timer, 0.0f)))));
}

void UICircleTimer::Bounce() {
  engine::Node& text = _timerText->GetNode();
  engine::Sequence jump;
  jump.Append(engine::ScaleTo(text, _bounceScale, _bounceDuration));
  jump.Append(engine::ScaleTo(text, 1.0f, _bounceDuration));
  jump.Link(*this).IgnoreTimeScale();
  _bounceTween = jump;
}

}  // namespace game
