/*
 * Turns touches into press, release, leave and click events, with `_isPressed` limiting release
 * and leave to a touch that was accepted.
 */
#include "engine/ui/Button.h"

#include "engine/App.h"

namespace engine {

void Button::Describe(Fields<Button>& fields) {
  fields.Inherit<TouchTarget>().Add<&Button::isInteractable>("isInteractable").Add<&Button::rest>("rest");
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
  // The rest begins before the event is raised, so it already holds while the click's listeners
  // run.
  Rest();
  onClick.Raise();
}

void Button::Rest() { _restsUntil = App::Get().time.realNow + rest; }

void Button::Leave() {
  if (std::exchange(_isPressed, false)) onLeft.Raise();
}

}  // namespace engine
