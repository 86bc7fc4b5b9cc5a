#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Node.h"

namespace game {

/// Destroys its object after some time.
class AutoDestroyable : public engine::Component {
 public:
  engine::Event<AutoDestroyable&> OnDestroy;

  static void Describe(engine::Fields<AutoDestroyable>& fields) {
    fields.Add<&AutoDestroyable::_destroyDelay>("destroyDelay");
  }
  void OnUpdate() override;

 private:
  float _destroyDelay = 0;
  float _currentTimer = 0;
};

/// Switches its object off some time after it was switched on.
class AutoDisable : public engine::Component {
 public:
  static void Describe(engine::Fields<AutoDisable>& fields) { fields.Add<&AutoDisable::_time>("time"); }
  void OnEnabled() override;

 private:
  float _time = 0;
  int _wakes = 0;
};

}  // namespace game
