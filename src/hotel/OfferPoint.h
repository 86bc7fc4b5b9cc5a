#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {

/// Something that waits for the player on its stand. He must stop there: who only passes by isn't asked.
class OfferPoint : public engine::Component {
 public:
  engine::Ref<engine::Node> scaleRoot;  // what is offered stands here
  engine::Ref<ActivateZone> zone;

  static void Describe(engine::Fields<OfferPoint>& fields);
  void Show();
  /// Shrinks, and is gone.
  void Hide();
};

}  // namespace game
