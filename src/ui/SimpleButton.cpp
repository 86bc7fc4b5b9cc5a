/*
 * Connects the clicks of an engine button to two components on its node: one passes itself on to
 * its own listeners, the other plays a sound and vibrates. Both listen only while enabled.
 */
#include "ui/SimpleButton.h"

namespace game {

void SimpleButton::OnEnabled() { Button().onClick.Add(this, &SimpleButton::Clicked); }
void SimpleButton::OnDisabled() { Button().onClick.Remove(this, &SimpleButton::Clicked); }

void SimpleButton::SetState(ButtonState state) {
  // None leaves the button as it was; Inactive makes it ignore the player.
  if (state != ButtonState::None) SetInteractable(state == ButtonState::Active);
}

void ButtonSoundBehaviour::Describe(engine::Fields<ButtonSoundBehaviour>& fields) {
  fields.Add<&ButtonSoundBehaviour::_clickSound>("clickSound");
  fields.Add<&ButtonSoundBehaviour::_tapticType>("tapticType");
}

void ButtonSoundBehaviour::OnEnabled() {
  GetNode().Need<engine::Button>().onClick.Add(this, &ButtonSoundBehaviour::Clicked);
}

void ButtonSoundBehaviour::OnDisabled() {
  GetNode().Need<engine::Button>().onClick.Remove(this, &ButtonSoundBehaviour::Clicked);
}

void ButtonSoundBehaviour::Clicked() {
  PlaySound(_clickSound);
  Vibrate(_tapticType);
}

}  // namespace game
