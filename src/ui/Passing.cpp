#include "ui/Passing.h"

#include "engine/App.h"
#include "engine/tween/Tween.h"

namespace game {

void AutoDestroyable::OnUpdate() {
  _currentTimer += engine::App::Get().time.delta;
  if (_currentTimer < _destroyDelay || GetNode().IsDestroyed()) return;
  OnDestroy.Raise(*this);
  engine::Destroy(GetNode());
}

void AutoDisable::OnEnabled() {
  if (_time <= 0) return;
  // If the object is switched off and on again meanwhile, its time starts anew.
  engine::CallAfter(*this, _time, [this, wake = ++_wakes] {
    if (wake == _wakes) GetNode().SetActive(false);
  });
}

}  // namespace game
