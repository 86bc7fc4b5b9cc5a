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
  // One that was switched off and on again meanwhile has its whole time.
  engine::CallAfter(*this, _time, [this, wake = ++_wakes] {
    if (wake == _wakes) GetNode().SetActive(false);
  });
}

}  // namespace game
