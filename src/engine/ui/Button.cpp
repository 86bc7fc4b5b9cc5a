#include "engine/ui/Button.h"

#include "engine/App.h"

namespace engine {

namespace {
constexpr double kRestSeconds = 0.3;  // more would swallow taps that are meant
}

void Button::Describe(Fields<Button>& fields) {
  fields.Inherit<TouchTarget>().Add<&Button::isInteractable>("isInteractable");
  fields.Add<&Button::countsEachClick>("countsEachClick");
}

void Button::OnPressed(vec2) {
  if (!isInteractable || App::Get().time.realNow < _restsUntil) return;
  _isPressed = true;
  onPressed.Raise();
}

void Button::OnDragged(vec2, bool isInside) {
  if (!isInside) Leave();
}

void Button::OnReleased(vec2, bool isInside) {
  if (!std::exchange(_isPressed, false)) return;
  onReleased.Raise();
  if (!isInside || !isInteractable) return;
  if (!countsEachClick) Rest();
  onClick.Raise();
}

void Button::Rest() { _restsUntil = App::Get().time.realNow + kRestSeconds; }

void Button::Leave() {
  if (std::exchange(_isPressed, false)) onLeft.Raise();
}

}  // namespace engine
