/*
 * Flips a switch on each tap, recolours its track, swaps the on and off nodes and slides the knob.
 * SetOn changes the state at once and doesn't raise onChanged, which only a tap does.
 */
#include "ui/Toggle.h"

#include "engine/tween/Tween.h"

namespace ui {

using engine::Color;

void Toggle::Describe(engine::Fields<Toggle>& fields) {
  fields.Add<&Toggle::track>("track").Add<&Toggle::knob>("knob").Add<&Toggle::whenOn>("whenOn");
  fields.Add<&Toggle::whenOff>("whenOff").Add<&Toggle::way>("way").Add<&Toggle::_isOn>("isOn");
}

void Toggle::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add(this, &Toggle::Tapped);
  Show(0);
}

void Toggle::SetOn(bool isOn) {
  if (isOn == _isOn) return;
  _isOn = isOn;
  Show(0);
}

void Toggle::Tapped() {
  _isOn = !_isOn;
  Show(0.15f);
  onChanged.Raise(_isOn);
}

void Toggle::Show(float seconds) {
  if (track) {
    track->color = Color::FromHex(_isOn ? "#2C93F2" : "#CDC7D5");
    track->edge = Color::FromHex(_isOn ? "#1763B0" : "#AFA8BB");
  }
  if (whenOn) whenOn->SetActive(_isOn);
  if (whenOff) whenOff->SetActive(!_isOn);
  if (!knob) return;
  // A slide still running from an earlier tap would go on moving the knob.
  engine::KillTweensOf(*knob);
  // With a way of 20, the knob rests at x 20 when on and at -20 when off.
  const float place = _isOn ? way : -way;
  if (seconds > 0) {
    engine::MoveLocalAxisTo(*knob, 0, place, seconds);
  } else {
    knob->SetLocalPosition({place, knob->LocalPosition().y, 0});
  }
}

}  // namespace ui
