#pragma once

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace game {

/// Turns its widget on and on: something is being loaded.
class Spinning : public engine::Component {
 public:
  float speed = -270;  // degrees a second

  static void Describe(engine::Fields<Spinning>& fields) { fields.Add<&Spinning::speed>("speed"); }
  void OnUpdate() override {
    _angle = std::fmod(_angle + speed * engine::App::Get().time.unscaledDelta, 360.0f);
    GetNode().SetLocalRotation(engine::FromEuler({0, 0, _angle}));
  }

 private:
  float _angle = 0;
};

}  // namespace game
