/*
 * Scales a node down while the button beside it is pressed, and back when the finger lifts or
 * slides off. The component listens to the Button only while enabled, and both directions go
 * through ScaleTo, which keeps a single tween.
 */
#include "ui/ButtonScaleBehaviour.h"

namespace game {

void ButtonScaleBehaviour::Describe(engine::Fields<ButtonScaleBehaviour>& fields) {
  using T = ButtonScaleBehaviour;
  fields.Add<&T::pointerDownEase>("pointerDownEase").Add<&T::pointerDownDuration>("pointerDownDuration");
  fields.Add<&T::pointerDownScale>("pointerDownScale").Add<&T::pointerUpEase>("pointerUpEase");
  fields.Add<&T::pointerUpDuration>("pointerUpDuration").Add<&T::pointerUpScale>("pointerUpScale");
  fields.Add<&T::_rootTransform>("rootTransform");
}

void ButtonScaleBehaviour::OnEnabled() {
  // Needs a Button on the same node. The handlers are virtual, so an override in a subclass is
  // what gets called.
  auto& button = GetNode().Need<engine::Button>();
  button.onPressed.Add(this, &ButtonScaleBehaviour::OnPointerDown);
  button.onReleased.Add(this, &ButtonScaleBehaviour::OnPointerUp);
  button.onLeft.Add(this, &ButtonScaleBehaviour::OnPointerExit);
}

void ButtonScaleBehaviour::OnDisabled() {
  // The button may already be gone here, so its absence is accepted, unlike in OnEnabled.
  if (auto* button = GetNode().Get<engine::Button>()) {
    button->onPressed.Remove(this, &ButtonScaleBehaviour::OnPointerDown);
    button->onReleased.Remove(this, &ButtonScaleBehaviour::OnPointerUp);
    button->onLeft.Remove(this, &ButtonScaleBehaviour::OnPointerExit);
  }
}

void ButtonScaleBehaviour::OnPointerDown() { ScaleTo(pointerDownScale, pointerDownDuration, pointerDownEase); }
void ButtonScaleBehaviour::OnPointerUp() { ScaleTo(pointerUpScale, pointerUpDuration, pointerUpEase); }

void ButtonScaleBehaviour::ScaleTo(engine::vec2 scale, float duration, engine::Ease ease) {
  // Ends the former tween first, or a quick tap would leave two of them pulling at the same scale.
  _tween.Kill();
  // The namespace is needed, as this method hides the free function of the same name. Depth takes
  // the horizontal scale.
  _tween = engine::ScaleTo(RootTransform(), engine::vec3(scale, scale.x), duration);
  _tween.With(ease).IgnoreTimeScale();
}

}  // namespace game
