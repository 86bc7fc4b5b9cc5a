#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Sits on a bar of the HUD that is hidden while there is no room for it. The bar still comes out for a few seconds
/// when something flies to it.
class PeeksOut : public engine::Component {
 public:
  static void Describe(engine::Fields<PeeksOut>&) {}
  void OnUpdate() override;

  /// Call when something starts to fly to the bar.
  void Come();
  void SetRoom(bool hasRoom, bool isAtOnce);

 private:
  void Show(float share);

  float _share = 1;    // share of the bar that is out now
  float _seconds = 0;  // until the bar may hide again
  bool _hasRoom = false;
};

}  // namespace game
