#pragma once

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace game {

/// Keeps turning its widget, to show that something is being loaded.
class Spinning : public engine::Component {
 public:
  float speed = -270;  // degrees per second

  static void Describe(engine::Fields<Spinning>& fields) { fields.Add<&Spinning::speed>("speed"); }
  void OnUpdate() override {
    _angle = std::fmod(_angle + speed * engine::App::Get().time.unscaledDelta, 360.0f);
    GetNode().SetLocalRotation(engine::FromEuler({0, 0, _angle}));
  }

 private:
  float _angle = 0;
};

}  // namespace game
