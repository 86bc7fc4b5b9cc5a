#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Sits on a bar of the HUD that rests while nothing changes. It comes out for a moment when something flies to it, and
/// stays as long as there is room for it.
class PeeksOut : public engine::Component {
 public:
  static void Describe(engine::Fields<PeeksOut>&) {}
  void OnUpdate() override;

  /// When the flight begins.
  void Come();
  void SetRoom(bool hasRoom, bool isAtOnce);

 private:
  void Show(float share);

  float _share = 1;    // of its size
  float _seconds = 0;  // that it is still out
  bool _hasRoom = false;
};

}  // namespace game
