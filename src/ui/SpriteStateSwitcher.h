/*
 * Shows one of two pictures on an image and remembers which one in _isSecond. Initialize goes back
 * to the first picture; each SwitchState then shows the other.
 */
#pragma once

#include "engine/ui/Image.h"

namespace game {

/// Flips an image between two pictures.
class SpriteStateSwitcher : public engine::Component {
 public:
  static void Describe(engine::Fields<SpriteStateSwitcher>& fields) {
    using T = SpriteStateSwitcher;
    fields.Add<&T::_state1>("state1").Add<&T::_state2>("state2").Add<&T::_icon>("icon");
  }

  // Goes through Show so that flag and picture always change together.
  void Initialize() { Show(false); }
  void SwitchState() { Show(!_isSecond); }

 private:
  void Show(bool isSecond) {
    _isSecond = isSecond;
    _icon->Show(isSecond ? _state2 : _state1);
  }

  engine::SpriteRef _state1, _state2;
  engine::Ref<engine::Image> _icon;
  bool _isSecond = false;
};

}  // namespace game
