#include "engine/ui/Button.h"

namespace engine {

void Button::Describe(Fields<Button>& fields) {
  fields.Inherit<TouchTarget>().Add<&Button::isInteractable>("isInteractable");
}

void Button::OnPressed(vec2) {
  if (!isInteractable) return;
  _isPressed = true;
  onPressed.Raise();
}

void Button::OnDragged(vec2, bool isInside) {
  if (!isInside) Leave();
}

void Button::OnReleased(vec2, bool isInside) {
  if (!std::exchange(_isPressed, false)) return;
  onReleased.Raise();
  if (isInside && isInteractable) onClick.Raise();
}

void Button::Leave() {
  if (std::exchange(_isPressed, false)) onLeft.Raise();
}

}  // namespace engine
