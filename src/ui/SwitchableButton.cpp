/*
 * Turns taps on a button into an on/off state, shows one of two nodes to match it and reports the
 * state to a callback. Until Initialize is called, the state from the described field is shown.
 */
#include "ui/SwitchableButton.h"

namespace game {

void SwitchableButton::Describe(engine::Fields<SwitchableButton>& fields) {
  fields.Add<&SwitchableButton::_enabledRoot>("enabledRoot").Add<&SwitchableButton::_disabledRoot>("disabledRoot");
  fields.Add<&SwitchableButton::_isActive>("isActive");
}

void SwitchableButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &SwitchableButton::Clicked);
  Show();
}

void SwitchableButton::Initialize(bool isActive, std::function<void(bool)> onClickAction) {
  _isActive = isActive;
  _onClickAction = std::move(onClickAction);
  Show();
}

void SwitchableButton::Clicked() {
  _isActive = !_isActive;
  Show();
  // The look has already changed when the action runs; without an action, the switch still works.
  if (_onClickAction) _onClickAction(_isActive);
}

void SwitchableButton::Show() {
  _enabledRoot->SetActive(_isActive);
  _disabledRoot->SetActive(!_isActive);
}

}  // namespace game
